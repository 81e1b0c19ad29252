/**
 * What only scripts of tenants and plugins call, by its older name and without waiting: it stands here before any of
 * them runs. With it comes what no page uses yet.
 */
import '@/api/legacy/operations';
import '@/api/script-links';
import '@/auth/session/scriptOperations';
import '@/core/script-storage';
import '@/core/text';
import '@/core/ui';
import '@/core/ui/reveal-password';
import '@/core/ui/script-mouse';
import '@/core/util/script-common';
import '@/core/util/script-dom';
import '@/design/legacy/Dialog';
import '@/design/legacy/Growl';
import '@/frame/header/Header';
import '@/integrations/plugins/pluginUtil';
import '@/media/registerMediaUploader';
