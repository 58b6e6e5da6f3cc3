#include "features/realms/sky_dream_land_panel.h"

#include "core/events/copy.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/copies/sky_dream_land_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/color_type.h"
#include "engine/scene/scroll.h"
#include "features/realms/realm_words.h"
#include "ui/kit/windows/alert.h"

namespace {
constexpr Size CARD_STEP{354, 144};
constexpr float LIST_WIDTH = 720, LIST_MARGIN = 15;

const SkyDreamLandTemplateInfo* findRealmRow(const SkydreamlandInfo::Realm& realm) {
  auto* row = allTemplates::skyDreamLandTemplateList->getTemplate(realm.mapId);
  return row && row->hard >= 1 && row->hard <= SkyDreamLandTemplateInfo::MAX_DIFFICULTY ? row : nullptr;
}

struct SkyDreamLandItem : View {
  SkyDreamLandItem(const SkyDreamLandTemplateInfo& row, int number, int playerCount) : View("skyDreamlandItem") {
    constexpr Colour DIFFICULTY_TINTS[] = {{255, 255, 255}, {205, 255, 190}, {185, 220, 255}, {235, 195, 255}, {255, 190, 180}};
    constexpr int MAX_PLAYER_COUNT = 100;
    showPicture("bg", paths::getUISource("outPic/skyDreamlandBg.png"));
    at<Widget>("bg").tint(DIFFICULTY_TINTS[row.hard - 1]);
    set("copyName", realmName(row.hard, number));
    set("fightLabel", texts("SkyDreamLandFollowPanel.text7"), combatLimitText(row.minFight),
        row.hard == SkyDreamLandTemplateInfo::MAX_DIFFICULTY ? "" : "-" + combatLimitText(row.maxFight));
    set("stateLabel",
        playerCount >= MAX_PLAYER_COUNT ? texts("SkyDreamLandFollowPanel.text8") : formatText("%s/%s", playerCount, MAX_PLAYER_COUNT));
  }
};
}  // namespace

SkyDreamLandPanel::SkyDreamLandPanel() : PopUp("skyDreamlandPanel") {
  set("tipsLabel1", texts("SkyDreamLandPanel.text2"));
  set("tipsLabel3", texts("SkyDreamLandPanel.text3"));
  set("tipsLabel", texts("SkyDreamLandPanel.text4"));
  set("tipsLabel2", texts("SkyDreamLandPanel.text5"));
  set("fightLabel_Copy0", texts("SkyDreamLandPanel.text6"));
  onTap("help_btn_Copy0", [this] { awardPanel_.open(); });
  models::skyDreamLandInfo->addEventListener(GlobalEventType::update_skyDreamLandInfo, &SkyDreamLandPanel::updateView, this);
  closeOnMapChange();
  updateView();
}

void SkyDreamLandPanel::dispose() {
  awardPanel_.close();
  PopUp::dispose();
}

void SkyDreamLandPanel::updateView() {
  auto& list = at<ScrollView>("scrollView");
  while (!list.inner().children().empty()) Ref<Node>(list.inner().children().back())->dispose();
  realms_ = models::skyDreamLandInfo->itemList;
  std::erase_if(realms_, [](auto& realm) { return !findRealmRow(realm); });
  shownCardCount_ = 0;
  lastNumbers_ = {};
  list.innerSize(LIST_WIDTH, CARD_STEP.h * static_cast<float>((realms_.size() + 1) / 2));
  ticks().addTick(&SkyDreamLandPanel::addCard, this);
}

// Adds one card per frame. There are two cards in a row.
void SkyDreamLandPanel::addCard() {
  if (shownCardCount_ == realms_.size()) return ticks().removeTick(&SkyDreamLandPanel::addCard, this);
  auto& list = at<ScrollView>("scrollView");
  auto& realm = realms_[shownCardCount_];
  auto& row = *findRealmRow(realm);
  int& number = lastNumbers_[static_cast<size_t>(row.hard - 1)];
  ++number;
  auto card = make<SkyDreamLandItem>(row, number, realm.playerCount);
  card->position(LIST_MARGIN + CARD_STEP.w * static_cast<float>(shownCardCount_ % 2),
                 list.inner().size().h - CARD_STEP.h * static_cast<float>(shownCardCount_ / 2 + 1));
  ++shownCardCount_;
  card->name(formatText("realm%s", shownCardCount_));
  card->onTap("bg", [this, id = realm.id, minFight = row.minFight] { confirmEntry(id, minFight); }, Click::Silent);
  list.add(*card);
}

void SkyDreamLandPanel::confirmEntry(int64_t realmId, int minFight) {
  if (models::skyDreamLandInfo->leftTime > 0) {
    if (selfInfo().combat < minFight) return notice().showTip(texts("SkyDreamLandPanel.text1") + combatLimitText(minFight));
    return enter(realmId);
  }
  if (!purse::check({PayType::GOLD, REALM_TIME_GOLD})) return;
  Alert::ask(*this, {.text = texts("SkyDreamLandPanel.text7", ColorType::ITEMCOLOR5_STR), .onOk = [this, realmId] { enter(realmId); }});
}

void SkyDreamLandPanel::enter(int64_t realmId) {
  CommonMessageAdder::sendSkyDreamLandEnter(realmId);
  dispose();
}
