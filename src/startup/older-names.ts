/**
 * What only scripts of tenants and plugins call, by its older name and without waiting: it stands here before any of
 * them runs.
 */
import '@/api/legacy/operations';
import '@/core/text';
import '@/core/ui';
import '@/design/legacy/Dialog';
import '@/design/legacy/Growl';
import '@/frame/header/Header';
import '@/integrations/plugins/pluginUtil';
