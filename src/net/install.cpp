#include "net/install.h"

#include "core/game.h"
#include "net/copy_messages.h"
#include "net/goods_messages.h"
#include "net/player_messages.h"
#include "net/social_messages.h"
#include "net/system_messages.h"
#include "net/task_chains.h"

void installNet(Game& game) {
  hearSystemMessages();
  hearPlayerMessages();
  hearGoodsMessages();
  hearCopyMessages();
  hearSocialMessages();
  game.keep<TaskChains>();
}
