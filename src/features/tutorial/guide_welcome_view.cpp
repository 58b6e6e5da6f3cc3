#include "features/tutorial/guide_welcome_view.h"

#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/goods/goods_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/tasks/welcome_gift.h"
#include "features/tutorial/pieces.h"
#include "protocol/system.h"
#include "ui/kit/cells/goods_info_grid.h"

static Ref<GoodsInfo> makeGift(int templateId, int count) {
  auto goods = make<GoodsInfo>(templateId);
  goods->count = count;
  return goods;
}

GuideWelcomeView::GuideWelcomeView() : PopUp("GuideWelcomeView") {
  showPicture("borad", paths::getUISource("outPic/welcome.png"));
  set("welcomeContent1", texts("GuideWelcomeView.text1"));
  set("welcomeContent2", texts("GuideWelcomeView.text2"));
  set("welcomeContent5", texts("GuideWelcomeView.text3"));
  set("welcomeContent6", texts("GuideWelcomeView.text4"));
  set("accept_btn", texts("GuideWelcomeView.text8"));

  int weaponId = WelcomeGift::weapon(CareerType::getCareer(selfInfo().career));
  auto weapon = makeGift(weaponId, 1);
  weapon->strengthLevel = WelcomeGift::STRENGTH_LEVEL;
  auto* row = allTemplates::goodsTemplateList->getTemplate(weaponId);
  showGift(1, weapon, row ? row->name : "");
  showGift(2, makeGift(CategoryType::bindGoldItem, WelcomeGift::BOUND_GOLD),
           formatText("%s%s", WelcomeGift::BOUND_GOLD, texts("common.btnlabel9")));
  showGift(3, makeGift(CategoryType::copperItem, WelcomeGift::COPPER),
           formatText("%s%s", WelcomeGift::COPPER / 10000, texts("GuideWelcomeView.text9")));

  addFinger(at<Widget>("accept_btn"), {48, -8}, 1);
  onTap("accept_btn", [this] { claimAndStart(); });
  content().onTap([this] { claimAndStart(); });
}

void GuideWelcomeView::showGift(int cellNumber, const Ref<GoodsInfo>& goods, const std::string& caption) {
  put<GoodsInfoGrid>(formatText("item%s", cellNumber)).setGoodsInfo(goods);
  set(formatText("itemLabel%s", cellNumber), caption);
}

void GuideWelcomeView::claimAndStart() {
  constexpr int FIRST_NPC_ID = 100101, WELCOMED_STATE = 1;
  SceneMessageSender::sendGetFirstLoginAward();
  globalData.welcomeState = WELCOMED_STATE;  // set here, because the server may not send it
  dispose();
  bus().dispatch(GlobalEventType::trigger_walkToNpc, FIRST_NPC_ID);
}
