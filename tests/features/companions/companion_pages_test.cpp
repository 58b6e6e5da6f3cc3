/*
 * Drives the companion pages as a player would and compares the requests, texts and buttons that
 * result. A test first puts stages, items and the clock into the models, then opens a page and
 * taps. Updating a model while the page is open plays the part of the server's answer, which is
 * how repeated attempts are continued or ended. The last tests leave the pages and check item tips
 * and the cell of the slot machine.
 */
#include "core/events/companions.h"
#include "core/events/scene.h"
#include "data/model/activities/open_info.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/red_dots.h"
#include "data/model/system_date_info.h"
#include "data/static/companions/companion_template.h"
#include "data/static/hero/skill_template.h"
#include "features/companions/advance_view.h"
#include "features/companions/companion_tabs.h"
#include "features/companions/god_talent_panel.h"
#include "features/companions/install.h"
#include "features/companions/luck_grid.h"
#include "protocol/item_uses.h"
#include "tests/support/belongings.h"
#include "tests/support/game_data.h"
#include "tests/support/items.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/tips/child_tips.h"
#include "ui/tips/tips_manager.h"

namespace {
using namespace CompanionKind;
constexpr int HELMET_PIECE = 10905;
}  // namespace

struct CompanionPageTest : BelongingsTest {
  CompanionPageTest() : BelongingsTest({installCompanions}) { selfInfo().baggageMaxCount = 60; }
  // Writes into the model without a message. The record is new on each call, so leaving out the
  // potential sets it back to 0. Calling this again with the same stage counts as the answer to a
  // failed attempt.
  static void setStage(CompanionKind::Kind kind, int stage, int potential = 0) {
    HidingCompanionUpdate update;
    update.stage = stage;
    update.qianneng = potential;
    update.isShow = true;
    update.values = {{8, 100}};
    models::companions->of(kind).updateInfo(update);
  }
  // The place counts from the start of the bag. Two kinds carried at once need different places.
  static void carry(int templateId, int count, int place = 0) {
    putGoods({.templateId = templateId, .count = count, .position = GoodsInfoList::BAG + place});
  }
  // Lets one interval pass and takes the request sent in it, or nothing if the page stayed quiet.
  // It looks only for the rider's message, so it does not serve the other kinds.
  std::optional<AdvanceRequest> takeNextTry() {
    app().runFrames(AdvanceView::ATTEMPT_INTERVAL_FRAMES);
    return server.takeRequest(MessageType::RIDER_ADVANCE);
  }
  static Node& popUp() { return *globalManager.uiClickContainer; }
  // The frames let the window settle first. The picture is only saved for a person to look at;
  // what can fail here is the search for illegible texts.
  void checkPicture(const std::string& name) {
    app().runFrames(30);
    EXPECT_EQ(findIllegibleTexts(), "");
    std::filesystem::create_directories(buildFolder() / "pictures");
    app().savePicture((buildFolder() / "pictures" / (name + ".png")).string());
  }
};

TEST_F(CompanionPageTest, AttemptsRepeatUntilTheNextStageOrAnotherTab) {
  setStage(rider, 4);
  setStage(pet, 1);
  carry(MOUNT_TOKEN, 1);
  carry(ADVANCE_STONE, 1, 1);
  openCompanionPage(rider);
  // The token and the stone count together towards the two items that an attempt needs.
  EXPECT_EQ(text("itemCountLabel"), "2/2");
  tap("start_btn");
  EXPECT_TRUE(takeNextTry());
  EXPECT_FALSE(takeNextTry()) << "the last attempt has not been answered";
  // The same stage again means that the attempt failed, so the next one follows by itself. Stage 5
  // below ends the series.
  setStage(rider, 4);
  EXPECT_TRUE(takeNextTry());
  setStage(rider, 5);
  EXPECT_FALSE(takeNextTry());
  tap("start_btn");
  tap("tab2");
  EXPECT_FALSE(takeNextTry());
}

TEST_F(CompanionPageTest, MissingItemsCanBeBoughtWhileThereIsEnoughGold) {
  setStage(rider, 4);
  selfInfo().moneyInfo.gold = 10;
  selfInfo().moneyInfo.bindGold = 0;
  openCompanionPage(rider);
  EXPECT_EQ(text("itemsPrice"), "每次10钻石");
  tap("start_btn");
  // Nothing is sent yet, because buying the missing items has to be confirmed first.
  EXPECT_FALSE(takeNextTry());
  tap("nomalBtn1");
  EXPECT_TRUE(takeNextTry().value_or(AdvanceRequest{}).autoBuy);
  // One below the price of 10. The answer that follows would start another attempt, but now the
  // series stops and the button offers to begin again.
  selfInfo().moneyInfo.gold = 9;
  setStage(rider, 4);
  EXPECT_FALSE(takeNextTry());
  EXPECT_EQ(text("start_btn"), "开始进阶");
}

TEST_F(CompanionPageTest, AtTheTopStageNeitherAttemptsNorWishCardsAreAccepted) {
  for (auto kind : CompanionKind::ALL) {
    setStage(kind, CompanionStage::MAX);
    // With a wish card in the bag, only the top stage can be the reason for the refusal.
    carry(companionFacts(kind).wishCard.id, 1);
    openCompanionPage(kind);
    for (auto* button : {"start_btn", "wish_btn"}) {
      tap(button);
      EXPECT_EQ(takeTip(), texts("XiaofeiPanel.text33")) << kind << button;
    }
  }
}

TEST_F(CompanionPageTest, PillsAndTheirRedDotEndAtTheLimitOfTheStage) {
  carry(MOUNT_PILL, 5);
  setStage(rider, 4, 6);
  openCompanionPage(rider);
  tap("pill1/up_btn");
  // Five pills are carried, but the limit of this stage is 8 and 6 are used already, so one tap
  // asks for 8 - 6 = 2.
  EXPECT_EQ(server.takeRequest(MessageType::RIDER_QIANGNENG).value_or(PillRequest{}).count, 2);
  app().runFrames(10);
  EXPECT_EQ(redDots().count(PopType::rider), 1);
  setStage(rider, 4, 8);
  app().runFrames(10);
  EXPECT_FALSE(widget("pill1/up_btn").enabled());
  EXPECT_EQ(redDots().count(PopType::rider), 0);
}

TEST_F(CompanionPageTest, AnExpiredWishValueIsShownAsZero) {
  constexpr int NOW = 1'700'000'000;
  models::systemDateInfo->syncSystemDate(NOW);
  CompanionUpdate update;
  update.stage = 4;
  update.wish = 30;
  update.wishDate = ServerTime{NOW + 60};
  models::companions->of(rider).updateInfo(update);
  // The wish value ends 60 seconds after NOW. The model is not updated between the rounds, so the
  // zero comes from the clock alone; the 60 in the text is the full wish value, not the time.
  for (auto [later, shown] : {std::pair{0, "30/60"}, {120, "0/60"}}) {
    models::systemDateInfo->syncSystemDate(NOW + later);
    openCompanionPage(rider);
    EXPECT_EQ(text("zhufuLabel"), shown);
  }
}

TEST_F(CompanionPageTest, HidingIsSentWhenThePageClosesButNotWhenTheConnectionIsLost) {
  setStage(fazhen, 1);
  // Taps are not sent one by one. At closing, one tap has changed the setting and is sent, two
  // taps cancel each other out, and after a lost connection even a change is not sent.
  for (auto [taps, lost, sent] : {std::tuple{1, false, 1}, {2, false, 0}, {1, true, 0}}) {
    openCompanionPage(fazhen);
    for (int i = 0; i < taps; ++i) tap("show_btn");
    if (lost) bus().dispatch(GlobalEventType::scene_reConnect);
    globalManager.uiPanelContainer->close();
    EXPECT_EQ(server.takeRequestCount(MessageType::FAZHEN_SHOW), sent) << taps;
  }
}

TEST_F(CompanionPageTest, TheStageGiftClosesWithThePageAndDoesNotPopUpAgainIfThePlayerSaysSo) {
  models::systemDateInfo->syncSystemDate(1'700'000'000);
  models::openInfo->updateList();
  setStage(rider, 4);
  openCompanionPage(rider);
  globalManager.uiPanelContainer->close();
  EXPECT_FALSE(has("btnGetBack"));
  openCompanionPage(rider);
  // The gift is back because closing the page did not count as an answer. Only the ticked box
  // keeps it away from the next opening.
  popUp().at<CheckBox>("checkBox").selected(true);
  tap("btnGetBack");
  EXPECT_EQ(server.takeRequestCount(MessageType::ACTIVE_OS_AWARD), 1);
  openCompanionPage(rider);
  EXPECT_FALSE(has("btnGetBack"));
}

TEST_F(CompanionPageTest, NewStarsOfAnotherLookDoNotChangeTheSelectedOne) {
  setStage(rider, 4);
  server.send(MessageType::XIAOFEI_HUAXING, {rider, {101}});
  openCompanionPage(rider);
  tap("huaxing_btn");
  // Selects a look that is not among the owned ones, which are just 101. The unknown 999 must not
  // move the selection, and the star that 101 gets next must not appear in the label of 102.
  bus().dispatch(GlobalEventType::pop_to_huaxing, 102);
  bus().dispatch(GlobalEventType::pop_to_huaxing, 999);
  server.send(MessageType::XIAOFEI_JINGHUA, {rider, 101, {{101, 1}}});
  EXPECT_EQ(popUp().at<Widget>("nameLabel").text(), "雪原巨熊");
  EXPECT_EQ(popUp().at<Widget>("info_label1").text(), "0");
  EXPECT_FALSE(widget("starUp_btn").enabled());
}

TEST_F(CompanionPageTest, ADrawWithoutAResultEndsByItself) {
  setStage(god, 4);
  openPage(PanelTab::godTanlent);
  tap("start_btn");
  app().runFrames(GodTalentPanel::REQUEST_DELAY_FRAMES);
  EXPECT_EQ(server.takeRequestCount(MessageType::GOD_TALENT_UP_LEVEL), 1);
  EXPECT_FALSE(widget("start_btn").touchable());
  // No answer is ever sent, so the page has to free the button on its own within 660 frames, and
  // it must not ask a second time.
  EXPECT_TRUE(app().runUntil([&] { return widget("start_btn").touchable(); }, 11 * 60));
  EXPECT_EQ(server.takeRequestCount(MessageType::GOD_TALENT_UP_LEVEL), 0);
}

TEST_F(CompanionPageTest, ADrawWithoutARowIsNotRequested) {
  auto& draws = *allTemplates::godTalentTemplateList;
  // A copy, because the table is shared and has to get its rows back after the check.
  std::vector rows(draws.getTemplates().begin(), draws.getTemplates().end());
  setStage(god, 4);
  openPage(PanelTab::godTanlent);
  tap("start_btn");
  // Emptied between the tap and the delayed request, so the row is gone when the request is due.
  // The button must then stay usable, as no answer will come to free it.
  fill(draws, {});
  app().runFrames(GodTalentPanel::REQUEST_DELAY_FRAMES);
  fill(draws, rows);
  EXPECT_EQ(server.takeRequestCount(MessageType::GOD_TALENT_UP_LEVEL), 0);
  EXPECT_TRUE(widget("start_btn").touchable());
}

TEST_F(CompanionPageTest, APieceCanRefineTheWornOneOnlyIfItIsNotBetter) {
  setStage(rider, 6);
  models::fiveEquipList->addEquipList({{{.templateId = HELMET_PIECE, .stage = 3}}});
  // The worn piece has stage 3. A piece of stage 6 is refused, while one of the same stage is
  // accepted.
  for (auto [stage, fed] : {std::pair{6, 0}, {3, 1}}) {
    putGoods({.templateId = MOUNT_HELMET, .count = 1, .position = GoodsInfoList::BAG, .stage = stage});
    globalManager.tipsManager->showGoods(models::goodsInfoList->getGoodsByPlace(GoodsInfoList::BAG), GoodsTipType::BAG);
    checkPicture("companion_piece");
    tap("btn1");
    EXPECT_EQ(server.takeRequestCount(MessageType::JINGLIAN_INFO), fed);
  }
}

TEST_F(CompanionPageTest, TheTipsOfAChildShowItsStonesAndTheGradeOfItsSkill) {
  ChildEquipTipPanel::Facts facts{.piece = make<GoodsInfo>(MOUNT_HELMET), .fight = 900, .properties = {{1, 40}, {8, 300}}};
  facts.stones = {{{1, 2}, 7, {1001, 5}}};
  facts.suitShapes = {{2, 1}, {3, 3}, {4, 4}};
  facts.suit = {{2, 30}};
  globalManager.tipsManager->open<ChildEquipTipPanel>(facts);
  // The 5 of property 1001 is shown as a percentage of the attack.
  EXPECT_EQ(text("lingshiProperty"), "攻击:+5%");
  checkPicture("child_piece");
  globalManager.tipsManager->open<ChildSkillTipPanel>(*allTemplates::skillTemplateList->getTemplate(3311), 5, 1, facts.properties);
  EXPECT_EQ(text("name_label"), "神级龙马血脉");
  checkPicture("child_skill");
}

TEST_F(CompanionPageTest, ASlotMachineCellKeepsChangingAndStopsAtTheGivenItem) {
  auto wheel = make<LuckGrid>(std::vector<int>{MOUNT_TOKEN, MOUNT_PILL, MOUNT_HELMET});
  wheel->start();
  // Eight steps go round the three items more than twice, so the change from the last item back to
  // the first is covered too.
  for (int step = 0; step < 8; ++step) {
    auto* before = wheel->getGoodsTempInfo();
    app().runFrames(10);
    EXPECT_NE(wheel->getGoodsTempInfo(), before);
  }
  int landings = 0;
  // The stone is not among the items of the wheel; the cell must still end on it and report the
  // landing exactly once.
  wheel->stop(ADVANCE_STONE, [&] { ++landings; });
  app().runFrames(30);
  EXPECT_EQ(landings, 1);
  EXPECT_EQ(wheel->getGoodsTempInfo()->templateId, ADVANCE_STONE);
}
