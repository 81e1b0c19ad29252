import { App } from '../app';
import { _handleFullscreenChange } from './initializeUi';

/** Starts the film of a video service that is shown in a frame. */
export function playVideoIframe(frame: HTMLIFrameElement): void {
  const isFrom = (service: string) => frame.className.includes(service);
  const parameters: string[] = [];
  if (App.isNative) {
    parameters.push('enablejsapi=1', 'api=1');
    if (App.isIOS) {
      frame.setAttribute('sandbox', 'allow-scripts allow-same-origin allow-forms');
      if (isFrom('youtube')) parameters.push('autoplay=1');
      if (isFrom('vimeo')) parameters.push('title=0');
    }
  } else {
    parameters.push(isFrom('wistia') ? 'autoPlay=true' : 'autoplay=1');
  }
  if (isFrom('youtube')) parameters.push('showinfo=0', 'rel=0');
  frame.src += (frame.src.includes('?') ? '&' : '?') + parameters.join('&');
}

/** In the native apps a film has to be told to play once its frame has loaded. */
export function onLoadVideoIframe(frame: HTMLIFrameElement, autoplay = false): void {
  if (!App.isNative) return;
  if (autoplay) {
    const command = frame.classList.contains('youtube')
      ? { event: 'command', func: 'playVideo' }
      : { method: 'play' };
    frame.contentWindow?.postMessage(JSON.stringify(command), '*');
  }
  // Nothing for frames of other hosts.
  const page = frame.contentDocument;
  if (!App.isAndroid || !page) return;
  const style = page.createElement('style');
  style.textContent = ':focus{outline:0;}';
  page.head.append(style);
  if (!App.isCompact) return;
  page.addEventListener('fullscreenchange', (event) => _handleFullscreenChange(page, event));
}

export function playVideo(video: HTMLVideoElement): void {
  video.autoplay = true;
  const play = () => void video.play().catch(() => {});
  if (video.readyState >= HTMLMediaElement.HAVE_FUTURE_DATA) play();
  else video.addEventListener('canplay', play, { once: true });
}
