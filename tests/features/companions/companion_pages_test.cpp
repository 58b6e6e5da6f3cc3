#include "core/events/companion.h"
#include "core/events/scene.h"
#include "data/model/activities/open_info.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/companions/inspected_companions.h"
#include "data/model/red_dots.h"
#include "data/model/system_date_info.h"
#include "data/static/hero/skill_template.h"
#include "features/companions/advance_view.h"
#include "features/companions/companion_tabs.h"
#include "features/companions/god_talent_panel.h"
#include "features/companions/install.h"
#include "net/companion_messages.h"
#include "protocol/item_uses.h"
#include "tests/support/belongings.h"
#include "ui/kit/shared/xiaofei_compare_panel.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/tips/child_tips.h"
#include "ui/tips/tips_manager.h"

namespace {
using namespace CompanionKind;
constexpr int MOUNT_ITEM = 101010, ANY_ITEM = 709001, POTENTIAL_PILL = 101011, HELMET = 709105, HELMET_PIECE = 10905;
}  // namespace

struct CompanionPageTest : BelongingsTest {
  CompanionPageTest() : BelongingsTest({installCompanions}) {
    hearCompanionMessages();
    selfInfo().baggageMaxCount = 60;
  }
  static void reach(int kind, int stage, int potential = 0) {
    HidingCompanionUpdate update;
    update.stage = stage;
    update.qianneng = potential;
    update.isShow = true;
    update.values = {{8, 100}};
    models::companions->of(kind).updateInfo(update);
  }
  static void carry(int templateId, int count, int place = 0) {
    own({.templateId = templateId, .count = count, .position = GoodsInfoList::BAG + place});
  }
  std::optional<AdvanceRequest> nextTry() {
    app().frames(AdvanceView::FRAMES_BETWEEN_TRIES);
    return server.heard<AdvanceRequest>(MessageType::RIDER_ADVANCE);
  }
  static Node& popUp() { return *globalManager.uiClickContainer; }
  void look(const std::string& name) {
    app().frames(30);
    EXPECT_EQ(illegible(), "");
    std::filesystem::create_directories(buildFolder() / "pictures");
    app().savePicture((buildFolder() / "pictures" / (name + ".png")).string());
  }
};

TEST_F(CompanionPageTest, AttemptsRepeatUntilTheNextStageOrAnotherTab) {
  reach(rider, 4);
  reach(pet, 1);
  carry(MOUNT_ITEM, 1);
  carry(ANY_ITEM, 1, 1);
  openCompanionPage(rider);
  EXPECT_EQ(text("itemCountLabel"), "2/2");
  tap("start_btn");
  EXPECT_TRUE(nextTry());
  EXPECT_FALSE(nextTry()) << "the last attempt has not been answered";
  reach(rider, 4);
  EXPECT_TRUE(nextTry());
  reach(rider, 5);
  EXPECT_FALSE(nextTry());
  tap("start_btn");
  tap("tab2");
  EXPECT_FALSE(nextTry());
}

TEST_F(CompanionPageTest, MissingItemsCanBeBoughtWhileThereIsEnoughGold) {
  reach(rider, 4);
  selfInfo().moneyInfo.gold = 10;
  selfInfo().moneyInfo.bindGold = 0;
  openCompanionPage(rider);
  tap("start_btn");
  EXPECT_FALSE(nextTry());
  tap("nomalBtn1");
  EXPECT_TRUE(nextTry().value_or(AdvanceRequest{}).autoBuy);
  selfInfo().moneyInfo.gold = 9;
  reach(rider, 4);
  EXPECT_FALSE(nextTry());
  EXPECT_EQ(text("start_btn"), "开始进阶");
}

TEST_F(CompanionPageTest, AtTheTopStageNeitherAttemptsNorWishCardsAreAccepted) {
  for (int kind : CompanionKind::ALL) {
    reach(kind, CompanionStage::TOP);
    carry(companionFacts(kind).wishCard.id, 1);
    openCompanionPage(kind);
    for (auto* button : {"start_btn", "wish_btn"}) {
      tap(button);
      EXPECT_EQ(told(), texts("XiaofeiPanel.text33")) << kind << button;
    }
  }
}

TEST_F(CompanionPageTest, PillsAndTheirRedDotEndAtTheLimitOfTheStage) {
  carry(POTENTIAL_PILL, 5);
  reach(rider, 4, 6);
  openCompanionPage(rider);
  tap("pill1/up_btn");
  EXPECT_EQ(server.heard<PillRequest>(MessageType::RIDER_QIANGNENG).value_or(PillRequest{}).count, 2);
  app().frames(10);
  EXPECT_EQ(redDots().count(PopType::rider), 1);
  reach(rider, 4, 8);
  app().frames(10);
  EXPECT_FALSE(widget("pill1/up_btn").enabled());
  EXPECT_EQ(redDots().count(PopType::rider), 0);
}

TEST_F(CompanionPageTest, AnExpiredWishValueIsShownAsZero) {
  constexpr int NOW = 1'700'000'000;
  models::systemDateInfo->syncSystemDate(NOW);
  CompanionUpdate update;
  update.stage = 4;
  update.wish = 30;
  update.wishDate = NOW + 60;
  models::companions->of(rider).updateInfo(update);
  for (auto [later, shown] : {std::pair{0, "30/60"}, {120, "0/60"}}) {
    models::systemDateInfo->syncSystemDate(NOW + later);
    openCompanionPage(rider);
    EXPECT_EQ(text("zhufuLabel"), shown);
  }
}

TEST_F(CompanionPageTest, HidingIsSentWhenThePageClosesButNotWhenTheConnectionIsLost) {
  reach(fazhen, 1);
  for (auto [taps, lost, sent] : {std::tuple{1, false, 1}, {2, false, 0}, {1, true, 0}}) {
    openCompanionPage(fazhen);
    for (int i = 0; i < taps; ++i) tap("show_btn");
    if (lost) bus().dispatch(GlobalEventType::scene_reConnect);
    globalManager.uiPanelContainer->close();
    EXPECT_EQ(server.count(MessageType::FAZHEN_SHOW), sent) << taps;
  }
}

TEST_F(CompanionPageTest, TheStageGiftDoesNotPopUpAgainIfThePlayerSaysSo) {
  models::systemDateInfo->syncSystemDate(1'700'000'000);
  models::openInfo->updateList();
  reach(rider, 4);
  openCompanionPage(rider);
  popUp().at<CheckBox>("checkBox").selected(true);
  tap("btnGetBack");
  EXPECT_EQ(server.count(MessageType::ACTIVE_OS_AWARD), 1);
  openCompanionPage(rider);
  EXPECT_FALSE(scene().find("btnGetBack"));
}

TEST_F(CompanionPageTest, NewStarsOfAnotherLookDoNotChangeTheSelectedOne) {
  reach(rider, 4);
  server.say(MessageType::XIAOFEI_HUAXING, OwnedLooks{rider, {101}});
  openCompanionPage(rider);
  tap("huaxing_btn");
  bus().dispatch(GlobalEventType::pop_to_huaxing, 102);
  bus().dispatch(GlobalEventType::pop_to_huaxing, 999);
  server.say(MessageType::XIAOFEI_JINGHUA, LookStars{rider, 101, {{101, 1}}});
  EXPECT_EQ(popUp().at<Widget>("nameLabel").text(), "雪原巨熊");
  EXPECT_EQ(popUp().at<Widget>("info_label1").text(), "0");
  EXPECT_FALSE(widget("starUp_btn").enabled());
}

TEST_F(CompanionPageTest, ADrawWithoutAResultEndsByItself) {
  reach(god, 4);
  openPage(PanelTab::godTanlent);
  tap("start_btn");
  app().frames(GodTalentPanel::FRAMES_TO_REQUEST);
  EXPECT_EQ(server.count(MessageType::GOD_TALENT_UP_LEVEL), 1);
  EXPECT_FALSE(widget("start_btn").touchable());
  app().frames(640);
  EXPECT_TRUE(widget("start_btn").touchable());
  EXPECT_EQ(server.count(MessageType::GOD_TALENT_UP_LEVEL), 0);
}

TEST_F(CompanionPageTest, APieceCanRefineTheWornOneOnlyIfItIsNotBetter) {
  reach(rider, 6);
  models::fiveEquipList->addEquipList({{{.templateId = HELMET_PIECE, .stage = 3}}});
  for (auto [stage, fed] : {std::pair{6, 0}, {3, 1}}) {
    own({.templateId = HELMET, .count = 1, .position = GoodsInfoList::BAG, .stage = stage});
    globalManager.tipsManager->showGoods(models::goodsInfoList->getGoodsByPlace(GoodsInfoList::BAG), GoodsTipType::BAG);
    look("companion_piece");
    tap("btn1");
    EXPECT_EQ(server.count(MessageType::JINGLIAN_INFO), fed);
  }
}

TEST_F(CompanionPageTest, AnInspectedCompanionIsComparedWithThePlayersOwn) {
  reach(rider, 4);
  models::inspectedCompanions->setEquipment({{HELMET_PIECE, 1, 3, 0}, {1, 1, 1, 1}});
  server.say(MessageType::HOUSE_INFO, CompanionSummary{true, 8, 5, 2, 4200, {{8, 150}}});
  openCompanionPage(rider);
  globalManager.uiPanelContainer->getCurrentPanel()->dispose();
  auto page = make<XiaofeiComparePanel>(rider, 1);
  page->position(36, 34);
  globalManager.uiPanelContainer->add(*page);
  EXPECT_EQ(text("info_label1"), "150");
  EXPECT_EQ(text("plus_label1"), "-50");
  look("companion_compared");
  tap("animaEquip1");
  EXPECT_EQ(text("compareLabel"), "10600");
}

TEST_F(CompanionPageTest, TheTipsOfAChildShowItsStonesAndTheGradeOfItsSkill) {
  ChildEquipTipPanel::Facts facts{.piece = make<GoodsInfo>(HELMET), .fight = 900, .properties = {{1, 40}, {8, 300}}};
  facts.stones = {{{1, 2}, 7, {1001, 5}}};
  facts.suitShapes = {{2, 1}, {3, 3}, {4, 4}};
  facts.suit = {{2, 30}};
  globalManager.tipsManager->open<ChildEquipTipPanel>(facts);
  EXPECT_EQ(text("lingshiProperty"), "攻击：+5%");
  look("child_piece");
  globalManager.tipsManager->open<ChildSkillTipPanel>(*allTemplates::skillTemplateList->getTemplate(3311), 5, 1, facts.properties);
  EXPECT_EQ(text("name_label"), "神级龙马血脉");
  look("child_skill");
}
