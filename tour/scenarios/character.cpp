/*
 * Walks through the tabs of the character window: attributes and titles, skills, spirit veins,
 * name and career, costumes and footprints. Most checks compare combat power, gold or item counts
 * with a value read just before the action. What has to last is checked again after a new login or
 * after the clock has been moved. The two helpers open a tab and carry out the awakening, which
 * the skills scenario goes through on its way to the common skills.
 */
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"
#include "tour/tour.h"

namespace tour {

static void openCharacterTab(const char* tab) {
  open("playerBtn");
  tap(tab);
}

static void awaken() {
  openCharacterTab("tab2");
  // Three taps complete the awakening, and each has to be confirmed by the hero's state before the
  // next. The property view closes afterwards, so the caller has to open the window again.
  for (int step = 1; step <= 3; ++step) {
    tap("wakeBtn");
    WAIT_UNTIL(selfInfo().wakeUpState == step);
  }
  waitUntilGone("RolePropertyView");
}

SCENARIO(attributes_and_titles) {
  constexpr int MASTER = 304, PIONEER = 121;
  openCharacterTab("tab2");
  screenshot("summary", "RolePropertyView");
  tap("strongBtn");
  screenshot("ways_to_grow_stronger", "fightsUpPanel");
  tap("fightsUpPanel/closeBtn");
  tap("tipsBtn");
  screenshot("awakening_help", "三重");
  tapOutside();
  tap("propertyBtn");
  screenshot("attributes", "RolePropertyDetailsView");
  tap("RolePropertyDetailsView/backBtn");
  tap("RolePropertyView/titleBtn");
  // Power without a title. It is the measure for the gain, for the loss after taking the title
  // off, and for the end of the timed title.
  int power = combat();
  tap("一代宗师");
  tap("TitleViewII/titleBtn");
  WAIT_UNTIL(selfInfo().titleInfo.getCurrentTitleId() == MASTER && combat() > power);
  screenshot("titles", "cancelBtn");
  tap("cancelBtn");
  WAIT_UNTIL(combat() == power);
  tap("特殊称号");
  tap("TitleViewII/titleBtn");
  screenshot("title_for_a_week", "剩余");
  relogin();
  EXPECT_SOON_EQ(selfInfo().titleInfo.getCurrentTitleId(), PIONEER);
  screenshot("title_on_the_map", "体验先锋");
  // The title lasts a week, so after seven days both the title and its power must be gone.
  advanceClock(7 * DAYS);
  WAIT_UNTIL(!selfInfo().titleInfo.getTitle(PIONEER) && combat() == power);
}

SCENARIO(skills_and_plans) {
  constexpr int THUNDER = 11201;
  openCharacterTab("tab3");
  screenshot("career", "SkillPanel");
  // Counted first, because raising the skill has to use up two books.
  int64_t books = ownedCount(CategoryType::SKILL_BOOK);
  tap("promte_btn");
  waitForNotice(texts("SkillInitMessageHandler.text1"));
  EXPECT_SOON_EQ(ownedCount(CategoryType::SKILL_BOOK), books - 2);

  awaken();
  waitFor("觉醒为");
  screenshotAtOnce("golden_rain");
  openCharacterTab("tab2");
  screenshot("awakened", "已觉醒");
  tap("tab3");
  tap("commonSkillBtn");
  tap("promte_btn");
  WAIT_UNTIL(models::skillList->getSkillByGroupId(THUNDER) != nullptr);
  screenshot("common", "SkillPanel2");
  drag("place2/card", {-120, 0});
  waitFor("玄冰刺");
  tap("planBtn2");
  tap("skillBtn3");
  screenshot("picker", "SkillChoosePanel");
  tap(named("SkillChoosePanel") / "惊雷诀");
  tap("chooseBtn");
  screenshot("second_plan", "使用中");
  closeAll();
  travelTo(2002);
  // The icon must now stand among the hero's skills outside the window, which shows that the
  // second plan is in use.
  waitFor(picture("11201/skillIcon"));
  relogin();
  EXPECT_SOON_EQ(models::skillList->skillChoice, 2);
  screenshot("skill_bar", picture("11201/skillIcon"));
}

SCENARIO(spirit_veins) {
  openCharacterTab("tab4");
  screenshot("first_ring", "lingmaiPanel");
  int power = combat();
  int64_t gold = purse().gold;
  // The button keeps its caption during the free tries, so there is no new text to wait for, and a
  // short pause separates the taps.
  for (int free = 0; free < 3; ++free) {
    tap("免费冲脉");
    waitSeconds(0.3);
  }
  WAIT_UNTIL(combat() > power);
  // Power has grown while the gold is the same, so the three tries were really free.
  EXPECT_SOON_EQ(purse().gold, gold);
  power = combat();
  tap("自动冲脉");
  confirm();
  WAIT_UNTIL(combat() > power);
  screenshot("lit", "自动冲脉");
  EXPECT_SOON(purse().gold < gold);
  tap("stage_icon");
  screenshot("stage_tip");
  tapOutside();
  // Kept for the next day: midnight gives back the free tries but must not take away the progress.
  int64_t fight = readNumber("fight_label");
  closeAll();
  advanceToMidnight();
  relogin();
  openCharacterTab("tab4");
  waitFor("免费冲脉");
  EXPECT_SOON_EQ(readNumber("fight_label"), fight);
}

SCENARIO(name_and_career) {
  constexpr int HERO_OF_THE_MEN = 319, HERO_OF_THE_WOMEN = 320;
  open("playerBtn");
  tap("renameBtn");
  // This name is already taken, so the first attempt has to fail with a notice before a free name
  // is tried.
  type("renamePanel/input", "小满");
  screenshot("rename", "renamePanel");
  tap("renamePanel/renameBtn");
  waitForNotice("已经有人用了");
  tap("renameBtn");
  type("renamePanel/input", "风清扬");
  tap("renamePanel/renameBtn");
  WAIT_UNTIL(selfInfo().nick == "风清扬");
  closeAll();
  waitFor(named("headIcon") / "风清扬");
  open("playerBtn");
  EXPECT_SOON_EQ(ownedCount(CategoryType::CHANGE_NAME_CARD), 1);

  tap("changeProfessionBtn");
  tap("career5");
  screenshot("career", "changeProfession");
  tap("changeProfession/okBtn");
  waitFor("转职成功");
  confirm();
  waitForArrival();
  EXPECT_SOON_EQ(selfInfo().career, 5);
  // The title for the best man doesn't fit the new career, so it has to give way to the one for
  // women.
  EXPECT_SOON(!selfInfo().titleInfo.getTitle(HERO_OF_THE_MEN) && selfInfo().titleInfo.getTitle(HERO_OF_THE_WOMEN));
  EXPECT_SOON(models::skillList->getSkillByGroupId(505) != nullptr);
  open("playerBtn");
  screenshot("as_a_mage", "风清扬");
}

SCENARIO(costumes_and_footprints) {
  // Used only up to the login; after that the looks are fetched from the hero again.
  auto& look = *selfInfo().characterInfo;
  open("playerBtn");
  tap("bagBtn2");
  screenshot("costumes", "fashionViewPanel");
  int power = combat();
  tap("getBtn");
  tap("upBtn");
  WAIT_UNTIL(ownedCount(PURPLE_ROBE_CARD) == 18 && combat() > power);
  tap("downBtn");
  WAIT_UNTIL(look.getStyle(CharacterInfo::fashion) > 0);
  screenshot("worn", "隐藏");
  // The hero has no card for this robe, so activating it must fail and the shop button must lead
  // to the missing card.
  tap("流云锦袍");
  tap("getBtn");
  waitForNotice(texts("FashionViewPanel.text1"));
  tap("shopBtn");
  screenshot("its_card_in_the_store", named("ShopPanelII") / "流云锦袍图");

  // Style of the robe worn so far. A greater number later shows that the new robe has replaced it,
  // and not just that some robe is worn.
  int first = look.getStyle(CharacterInfo::fashion);
  giveHero({{FEATHER_ROBE_CARD, 1}});
  WAIT_UNTIL(ownedCount(FEATHER_ROBE_CARD) == 1);
  open("playerBtn");
  tap("bagBtn2");
  tap("霓裳羽衣");
  tap("getBtn");
  WAIT_UNTIL(ownedCount(FEATHER_ROBE_CARD) == 0);
  tap("downBtn");
  WAIT_UNTIL(look.getStyle(CharacterInfo::fashion) > first);
  open("playerBtn");
  screenshot("in_feathers", "RoleDisplayView");
  tap("bagBtn3");
  tap("getBtn");
  for (int star = 1; star <= 5; ++star) {
    tap("upBtn");
    waitSeconds(0.3);
  }
  tap("getBtn1");
  WAIT_UNTIL(look.getFootId() == 1);
  screenshot("footprints", "隐藏");
  relogin();
  screenshot("on_the_map");
  open("playerBtn");
  tap("bagBtn2");
  tap("霓裳羽衣");
  tap("隐藏");
  // Style 0 means that no costume is shown. Hiding the robe must leave the footprints as they are.
  WAIT_UNTIL(selfInfo().characterInfo->getStyle(CharacterInfo::fashion) == 0);
  EXPECT_SOON_EQ(selfInfo().characterInfo->getFootId(), 1);
}

}  // namespace tour
