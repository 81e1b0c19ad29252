import { objectId } from '../ids';
import type { Post } from './posts';

export interface Comment {
  id: string;
  entityType: 'comment';
  parentID: string;
  parentType: 'post' | 'comment';
  rootID: string;
  authorID: string;
  text: string;
  created: string;
  likes: { total: number; isLiked: boolean };
  status: string;
}

const TEXTS = [
  'Great news, thank you!',
  'Wann kommt das nach Leeds?',
  'We tried this last week. It works, and the hall is much quieter now.',
  'Danke an alle, die das möglich gemacht haben.',
  'Is there a recording for the night shift?',
  'Ich habe noch zwei Fragen und melde mich heute Nachmittag.',
  'Finally!',
];
const HOUR = 3_600_000;

/** As many comments as each post says; every third one has an answer. */
export function createComments(posts: Post[]): Comment[] {
  const comments: Comment[] = [];
  const add = (post: Post, parent: Pick<Post | Comment, 'id' | 'entityType'>, hours: number) => {
    const number = comments.length + 1;
    const comment: Comment = {
      id: objectId('comment', number),
      entityType: 'comment',
      parentID: parent.id,
      parentType: parent.entityType,
      rootID: post.id,
      authorID: objectId('user', 1 + ((number * 5) % 24)),
      text: TEXTS[number % TEXTS.length] as string,
      created: new Date(Date.parse(post.updated) + hours * HOUR).toISOString(),
      likes: { total: number % 4, isLiked: false },
      status: 'PUBLISHED',
    };
    comments.push(comment);
    return comment;
  };
  for (const post of posts) {
    for (let hours = 1; hours <= post.comments.total; hours++) {
      const comment = add(post, post, hours / 10);
      if (hours % 3 === 0) add(post, comment, hours / 9);
    }
  }
  return comments;
}
