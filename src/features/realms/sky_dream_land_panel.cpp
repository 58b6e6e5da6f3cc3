/*
 * Lists the realms and lets the player enter one. updateView() copies the realms from the model,
 * drops those without a usable row and starts a tick, which lets addCard() build the list step by
 * step. A tap on a card goes to confirmEntry(), which enters at once or first asks about paying.
 * realms_, shownCardCount_ and lastNumbers_ belong together and are reset together.
 */
#include "features/realms/sky_dream_land_panel.h"

#include "core/events/realms.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/copies/sky_dream_land_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/color_type.h"
#include "engine/base/divide.h"
#include "engine/scene/scroll.h"
#include "features/realms/realm_words.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

namespace {
constexpr Size CARD_STEP{354, 144};
constexpr float LIST_WIDTH = 720, LIST_MARGIN = 15;

// Besides unknown maps, this rejects difficulties outside 1 to MAX_DIFFICULTY, because `hard - 1`
// is used as an index for the tints and for lastNumbers_.
const SkyDreamLandTemplateInfo* findRealmRow(const SkydreamlandInfo::Realm& realm) {
  auto* row = allTemplates::skyDreamLandTemplateList->getTemplate(realm.mapId);
  bool isValid = row && row->hard >= 1 && row->hard <= SkyDreamLandTemplateInfo::MAX_DIFFICULTY;
  return isValid ? row : nullptr;
}

// Expects a row that findRealmRow() has accepted. The hardest realms show only a lower combat
// limit, the others a range. From 100 players on, a text replaces the count.
struct SkyDreamLandItem : View {
  SkyDreamLandItem(const SkyDreamLandTemplateInfo& row, int number, int playerCount) : View("skyDreamlandItem") {
    constexpr Colour DIFFICULTY_TINTS[] = {{255, 255, 255}, {120, 255, 120}, {125, 203, 255}, {255, 124, 255}, {255, 121, 124}};
    constexpr int MAX_PLAYER_COUNT = 100;
    showArt("bg", "outPic/skyDreamlandBg.png");
    showColour("bg", DIFFICULTY_TINTS[row.hard - 1]);
    set("copyName", realmName(row.hard, number));
    set("fightLabel", texts("SkyDreamLandFollowPanel.text7"), combatLimitText(row.minFight),
        row.hard == SkyDreamLandTemplateInfo::MAX_DIFFICULTY ? "" : "~" + combatLimitText(row.maxFight));
    set("stateLabel",
        playerCount >= MAX_PLAYER_COUNT ? texts("SkyDreamLandFollowPanel.text8") : formatText("%s/%s", playerCount, MAX_PLAYER_COUNT));
  }
};
}  // namespace

SkyDreamLandPanel::SkyDreamLandPanel() : PopUp("skyDreamlandPanel") {
  setCaptions(*this, {{"tipsLabel1", "SkyDreamLandPanel.text2"},
                      {"tipsLabel3", "SkyDreamLandPanel.text3"},
                      {"tipsLabel", "SkyDreamLandPanel.text4"},
                      {"tipsLabel2", "SkyDreamLandPanel.text5"},
                      {"fightLabel_Copy0", "SkyDreamLandPanel.text6"}});
  onTap("help_btn_Copy0", [this] { awardPanel_.open(); });
  models::skyDreamLandInfo->addEventListener(GlobalEventType::update_skyDreamLandInfo, &SkyDreamLandPanel::updateView, this);
  closeOnMapChange();
  // Shows what the model already holds, without waiting for the next update.
  updateView();
}

void SkyDreamLandPanel::updateView() {
  auto& list = at<ScrollView>("scrollView");
  clearArea(list.inner());
  realms_ = models::skyDreamLandInfo->itemList;
  // Has to come before the height is worked out, so that dropped realms leave no gaps. It also
  // lets addCard() dereference the row without a check.
  std::erase_if(realms_, [](auto& realm) { return !findRealmRow(realm); });
  shownCardCount_ = 0;
  // The numbers start again with each new list, or the first realm would continue the old count.
  lastNumbers_ = {};
  // Rounds up so that a single last card gets a row too: 5 realms need 3 rows, which makes 3 * 144
  // = 432.
  list.innerSize(LIST_WIDTH, CARD_STEP.h * static_cast<float>(divideUp(realms_.size(), 2)));
  ticks().addTick(&SkyDreamLandPanel::addCard, this);
}

// Adds one card per frame. There are two cards in a row.
void SkyDreamLandPanel::addCard() {
  // Ends the tick once every realm has its card, which is at once for an empty list.
  if (shownCardCount_ == realms_.size()) return ticks().removeTick(&SkyDreamLandPanel::addCard, this);
  auto& list = at<ScrollView>("scrollView");
  auto& realm = realms_[shownCardCount_];
  auto& row = *findRealmRow(realm);
  // Realms are numbered within their difficulty: difficulties 1, 1, 2, 1 get the numbers 1, 2, 1,
  // 3.
  int& number = lastNumbers_[row.hard - 1];
  ++number;
  auto card = make<SkyDreamLandItem>(row, number, realm.playerCount);
  // Heights count from the bottom, so the first row lies highest. In an area 432 high, the card
  // with index 3 lies at x = 15 + 354 = 369 and y = 432 - 2 * 144 = 144.
  card->position(LIST_MARGIN + CARD_STEP.w * static_cast<float>(shownCardCount_ % 2),
                 list.inner().size().h - CARD_STEP.h * static_cast<float>(shownCardCount_ / 2 + 1));
  ++shownCardCount_;
  card->name(formatText("realm%s", shownCardCount_));
  // Keeps the id and the limit by value, since realms_ may be replaced while the card exists.
  card->onTap("bg", [this, id = realm.id, minFight = row.minFight] { confirmEntry(id, minFight); }, Click::Silent);
  list.add(*card);
}

void SkyDreamLandPanel::confirmEntry(int64_t realmId, int minFight) {
  // While time is left, entering costs nothing and needs only enough combat power. Otherwise the
  // player must have the gold and agree to the question before the request is sent.
  if (models::skyDreamLandInfo->leftTime > 0) {
    if (selfInfo().combat < minFight) return notice().showTip(texts("SkyDreamLandPanel.text1") + combatLimitText(minFight));
    return enter(realmId);
  }
  if (!purse::check({PayType::GOLD, REALM_TIME_GOLD})) return;
  Alert::ask(*this, {.text = texts("SkyDreamLandPanel.text7", ColorType::ITEMCOLOR5_STR), .onOk = [this, realmId] { enter(realmId); }});
}

// Sends the request and closes the window without waiting for the answer.
void SkyDreamLandPanel::enter(int64_t realmId) {
  CommonMessageAdder::sendSkyDreamLandEnter(realmId);
  dispose();
}
