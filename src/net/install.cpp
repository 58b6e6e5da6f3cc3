/*
 * Connects the handlers for server messages in one call, passing the game only to those for tasks.
 */
#include "net/install.h"

#include "net/messages.h"
#include "net/notices/player_notices.h"

void installNet(Game& game) {
  registerSystemMessages();
  registerPlayerMessages();
  registerGoodsMessages();
  registerTaskMessages(game);
  registerSocialMessages();
  registerCopyMessages();
  registerActivityMessages();
  registerPlayerNotices();
}
