/*
 * Fills the welcome window with three gifts, a weapon for the hero's career, bound diamonds and
 * copper, and starts the game from it. The button, a tap on the content and the closing of the
 * window lead to claimAndStart(), which asks the server for the gifts, closes the window and sends
 * the hero off.
 */
#include "features/tutorial/guide_welcome_view.h"

#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/tasks/welcome_gift.h"
#include "features/tutorial/tutorial_parts.h"
#include "protocol/system.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/text/captions.h"

static Ref<GoodsInfo> makeGift(int templateId, int count) {
  auto goods = make<GoodsInfo>(templateId);
  goods->count = count;
  return goods;
}

GuideWelcomeView::GuideWelcomeView() : PopUp("GuideWelcomeView") {
  showArt("borad", "outPic/welcome.png");
  setCaptions(*this, {{"welcomeContent1", "GuideWelcomeView.text1"},
                      {"welcomeContent2", "GuideWelcomeView.text2"},
                      {"welcomeContent5", "GuideWelcomeView.text3"},
                      {"welcomeContent6", "GuideWelcomeView.text4"},
                      {"accept_btn", "GuideWelcomeView.text8"}});

  int weaponId = WelcomeGift::weapon(baseCareer());
  auto weapon = makeGift(weaponId, 1);
  weapon->strengthLevel = WelcomeGift::STRENGTH_LEVEL;
  // If the table has no row for the weapon, its cell is still filled, but the caption stays empty.
  auto* row = allTemplates::goodsTemplateList->getTemplate(weaponId);
  showGift(1, weapon, row ? row->name : "");
  showGift(2, makeGift(CategoryType::bindGoldItem, WelcomeGift::BOUND_GOLD),
           formatText("%s%s", WelcomeGift::BOUND_GOLD, texts(Word::boundDiamonds)));
  // The cell gets the full amount, while the caption counts in units of 10000: 50000 copper would
  // read as 5, followed by the unit's text.
  showGift(3, makeGift(CategoryType::copperItem, WelcomeGift::COPPER),
           formatText("%s%s", WelcomeGift::COPPER / 10000, texts("GuideWelcomeView.text9")));

  addFinger(at<Widget>("accept_btn"), {48, -8}, 1);
  onTap("accept_btn", [this] { claimAndStart(); });
  content().onTap([this] { claimAndStart(); });
}

void GuideWelcomeView::showGift(int cellNumber, const Ref<GoodsInfo>& goods, const std::string& caption) {
  // Cell and caption belong together by number: 2 fills "item2" and "itemLabel2", so the layout
  // must contain both.
  put<GoodsInfoGrid>(formatText("item%s", cellNumber)).setGoodsInfo(goods);
  set(formatText("itemLabel%s", cellNumber), caption);
}

void GuideWelcomeView::claimAndStart() {
  constexpr int FIRST_NPC_ID = 100101, WELCOMED_STATE = 1;
  SceneMessageSender::sendGetFirstLoginAward();
  globalData.welcomeState = WELCOMED_STATE;  // set here, because the server may not send it
  // The window is gone before the hero sets out, so it does not cover the walk.
  dispose();
  bus().dispatch(GlobalEventType::trigger_walkToNpc, FIRST_NPC_ID);
}
