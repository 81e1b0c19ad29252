import { App } from '@/core/app';

void App.initialize();
