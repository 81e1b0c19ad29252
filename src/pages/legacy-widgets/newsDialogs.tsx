/*
 * Opens the configuration forms of the news feed and the news stage. Stored values are read into
 * form values before the form opens, and on confirming the matching apply function turns the form
 * back into widget values. Both go through one helper, which adds the loaders for channels and
 * news pages.
 */
import type { ReactNode } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import {
  type NewsConfigProps,
  NewsFeedWidgetConfig,
} from '@/editor/widget-config/forms/NewsFeedWidgetConfig';
import { NewsStageWidgetConfig } from '@/editor/widget-config/forms/NewsStageWidgetConfig';
import type { CommonConfig } from '@/editor/widget-config/WidgetForm';
import { openWidgetForm } from './commonForm';
import { loadNewsInstallationOptions, loadNewsPageOptions } from './legacyWidgetSupport';
import { applyFeedForm, applyStageForm, readFeedForm, readStageForm } from './newsForms';
import type { WidgetValues } from './options';
import type { OpenDialog } from './WidgetBase';

type NewsDialog = Parameters<OpenDialog>[0];

export const openFeedDialog: OpenDialog = async (dialog) => {
  const initialValues = dialog.values ? await readFeedForm(dialog.values) : undefined;
  return openDialog(dialog, applyFeedForm, (props) => (
    <NewsFeedWidgetConfig {...props} initialValues={initialValues} />
  ));
};

export const openStageDialog: OpenDialog = async (dialog) => {
  const initialValues = dialog.values ? await readStageForm(dialog.values) : undefined;
  // Asked anew at each opening; for the kicker field either of the two flags is enough.
  const options = {
    supportsNewsSlider: AuthMgr.hasFlag('legendary_news_slider'),
    supportsKickerField: FlagMgr.has('ADDITIONAL_POST_FIELDS') || FlagMgr.has('POST_TOPIC'),
  };
  return openDialog(dialog, applyStageForm, (props) => (
    <NewsStageWidgetConfig {...props} initialValues={initialValues} options={options} />
  ));
};

/**
 * Hands the dialog's values to apply as the former ones, so that what the form does not know is
 * kept. Without them applyNewsForm treats the widget as new and sets hideIfEmpty.
 */
const openDialog = <Form extends CommonConfig>(
  dialog: NewsDialog,
  apply: (form: Form, former?: WidgetValues | null) => WidgetValues,
  render: (props: NewsConfigProps<Form>) => ReactNode,
): (() => void) =>
  openWidgetForm<Form>(
    dialog,
    (form) => apply(form, dialog.values),
    (props) => render({ ...props, loadChannelOptions: loadNewsInstallationOptions, loadNewsPageOptions }),
  );
