/*
 * Checks the hero's summary page and the windows opened for titles, a new name and a new career.
 * Most steps follow one pattern: a condition is not met and the tap brings a particular tip, then
 * level or goods are changed and the same tap sends a request. The fixture starts the hero with
 * career 1, and the tests change the rest of the hero's data directly.
 */
#include "core/events/player.h"
#include "core/modules.h"
#include "data/model/people/marry_info.h"
#include "data/static/goods/category_type.h"
#include "engine/scene/edit_box.h"
#include "features/character/awakening.h"
#include "features/character/install.h"
#include "protocol/hero.h"
#include "protocol/outfits.h"
#include "tests/support/belongings.h"
#include "tests/support/items.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct CharacterTest : BelongingsTest {
  CharacterTest() : BelongingsTest({installCharacter}) { selfInfo().career = Career{1}; }
  static void openSummary() { openPage(PanelTab::property); }
};

TEST_F(CharacterTest, AnAwakeningStepNeedsItsLevelAndItsItems) {
  selfInfo().wakeUpState = 1;
  selfInfo().level = 59;
  openSummary();
  EXPECT_EQ(server.takeRequestCount(MessageType::WAKEUP_INFO), 1);
  tap("wakeBtn");
  // At level 59 the level is the first obstacle, although the stones are missing too. After it is
  // met, the tip about the items appears.
  EXPECT_EQ(takeTip(), "60" + texts("RolePropertyView.text12"));
  selfInfo().level = 60;
  putGoods({.templateId = AWAKENING_STONE, .count = 5, .position = 30});
  tap("wakeBtn");
  EXPECT_EQ(takeTip(), texts("RolePropertyView.text10"));
  EXPECT_EQ(text("wakeStep/countLabel"), "5/6");
  EXPECT_FALSE(Awakening::canTakeStep());
  // The stack at place 30 is replaced and not added to, so the hero has 6 stones and not 11.
  putGoods({.templateId = AWAKENING_STONE, .count = 6, .position = 30});
  EXPECT_TRUE(Awakening::canTakeStep());
  tap("wakeBtn");
  EXPECT_EQ(server.takeRequestCount(MessageType::WAKEUP_UPDATE), 1);
}

TEST_F(CharacterTest, TheBarIsEmptyAtALevelThatIsNotInTheTable) {
  selfInfo().level = 999;
  openSummary();
  EXPECT_EQ(text("barLabel"), "0/0");
  // Without a row in the table both numbers are 0, and the bar must show 0 percent and not the
  // result of dividing 0 by 0.
  EXPECT_EQ(widget("levelProgressBar").percent(), 0);
}

TEST_F(CharacterTest, AGameMastersTitleCannotBeChanged) {
  selfInfo().titleInfo.addTitle(make<TitleInfo>(301));
  openSummary();
  tap("titleBtn");
  tap("choice/titleBtn");
  EXPECT_EQ(server.takeRequest(MessageType::PLAYER_CHOOSE_TITLE).value().id, 301);
  // Wearing title 400 blocks every change, even to the title 301 that was accepted a moment ago.
  selfInfo().titleInfo.setCurrentTitleId(400);
  tap("choice/titleBtn");
  EXPECT_EQ(takeTip(), texts("TitleViewII.text9"));
  EXPECT_EQ(server.takeRequestCount(MessageType::PLAYER_CHOOSE_TITLE), 0);
}

TEST_F(CharacterTest, RenamingRequiresACardAndAValidName) {
  modules().open(GlobalEventType::scene_showRenamePanel);
  tap("renameBtn");
  EXPECT_EQ(takeTip(), texts("RenamePanel.text4"));
  putGoods({.templateId = CategoryType::CHANGE_NAME_CARD, .count = 1, .position = 30});
  // One character is too few and seven are too many. The third name has a permitted length of two
  // and is refused for its emoji. Length is counted in characters: the six accepted below take 18
  // bytes in UTF-8.
  for (auto [name, refusal] :
       {std::pair{"一", "RenamePanel.text5"}, {"一二三四五六七", "RenamePanel.text6"}, {"笑😀", "RenamePanel.text7"}}) {
    scene().at<EditBox>("input").text(name);
    tap("renameBtn");
    EXPECT_EQ(takeTip(), texts(refusal));
  }
  scene().at<EditBox>("input").text("一二三四五六");
  tap("renameBtn");
  EXPECT_EQ(server.takeRequest(MessageType::CHANGE_NAME).value().name, "一二三四五六");
  // The window closes as soon as the request is sent and does not wait for an answer.
  EXPECT_FALSE(has("renameBtn"));
}

TEST_F(CharacterTest, NobodyChangesToTheirOwnCareerAndMarriedPlayersKeepTheirSex) {
  selfInfo().career = Career{11};
  models::marryInfo->marryId = 7;
  putGoods({.templateId = CategoryType::CHANGE_CAREER_CARD, .count = 1, .position = 30});
  modules().open(GlobalEventType::scene_showChangeProfessionPanl);
  // Nothing has been picked yet, so this asks for the hero's own career and is refused. Career 3
  // is refused next because the hero is married, and 6 is accepted.
  tap("okBtn");
  EXPECT_EQ(takeTip(), texts("ChangeProfessionPanel.text12"));
  tap("career3");
  tap("okBtn");
  EXPECT_EQ(takeTip(), texts("ChangeProfessionPanel.text13"));
  tap("career6");
  tap("okBtn");
  EXPECT_EQ(server.takeRequest(MessageType::CHANGE_PROFESSION).value().career, 6);

  selfInfo().level = 49;
  // At level 49 the window does not open at all, and the tip comes at once. The missing button
  // also shows that the first window closed after its request.
  modules().open(GlobalEventType::scene_showChangeProfessionPanl);
  EXPECT_EQ(takeTip(), texts("SceneController.text3"));
  EXPECT_FALSE(has("okBtn"));
}
