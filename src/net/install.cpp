#include "net/install.h"

#include "core/game.h"
#include "net/activity_messages.h"
#include "net/companion_messages.h"
#include "net/copy_messages.h"
#include "net/goods_messages.h"
#include "net/league_messages.h"
#include "net/notices/player_notices.h"
#include "net/player_messages.h"
#include "net/shop_messages.h"
#include "net/social_messages.h"
#include "net/system_messages.h"
#include "net/task_chains.h"
#include "net/welfare_messages.h"

void installNet(Game& game) {
  registerSystemMessages();
  registerPlayerMessages();
  registerGoodsMessages();
  registerShopMessages();
  registerCompanionMessages();
  registerWelfareMessages();
  registerCopyMessages();
  registerActivityMessages();
  registerSocialMessages();
  registerLeagueMessages();
  registerPlayerNotices();
  game.install<TaskChains>();
}
