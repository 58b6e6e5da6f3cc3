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

const SkyDreamLandTemplateInfo* rowOf(const SkydreamlandInfo::Realm& realm) {
  auto* row = allTemplates::skyDreamLandTemplateList->getTemplate(realm.mapId);
  return row && row->hard >= 1 && row->hard <= SkyDreamLandTemplateInfo::HARDEST ? row : nullptr;
}

struct SkyDreamLandItem : View {
  SkyDreamLandItem(const SkyDreamLandTemplateInfo& row, int number, int fill) : View("skyDreamlandItem") {
    constexpr Colour TINTS[] = {{255, 255, 255}, {205, 255, 190}, {185, 220, 255}, {235, 195, 255}, {255, 190, 180}};
    constexpr int FULL = 100;
    picture("bg", paths::getUISource("outPic/skyDreamlandBg.png"));
    at<Widget>("bg").tint(TINTS[row.hard - 1]);
    set("copyName", realmName(row.hard, number));
    set("fightLabel", texts("SkyDreamLandFollowPanel.text7"), realmBound(row.minFight),
        row.hard == SkyDreamLandTemplateInfo::HARDEST ? "" : "-" + realmBound(row.maxFight));
    set("stateLabel", fill >= FULL ? texts("SkyDreamLandFollowPanel.text8") : filled("%s/%s", fill, FULL));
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
  closeWithScene();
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
  std::erase_if(realms_, [](auto& realm) { return !rowOf(realm); });
  cards_ = 0;
  numbers_ = {};
  list.innerSize(LIST_WIDTH, CARD_STEP.h * static_cast<float>((realms_.size() + 1) / 2));
  ticks().addTick(&SkyDreamLandPanel::addCard, this);
}

// Adds one card per frame. There are two cards in a row.
void SkyDreamLandPanel::addCard() {
  if (cards_ == realms_.size()) return ticks().removeTick(&SkyDreamLandPanel::addCard, this);
  auto& list = at<ScrollView>("scrollView");
  auto& realm = realms_[cards_];
  auto& row = *rowOf(realm);
  auto card = make<SkyDreamLandItem>(row, ++numbers_[static_cast<size_t>(row.hard - 1)], realm.fill);
  card->position(LIST_MARGIN + CARD_STEP.w * static_cast<float>(cards_ % 2),
                 list.inner().size().h - CARD_STEP.h * static_cast<float>(cards_ / 2 + 1));
  card->name(filled("realm%s", ++cards_));
  card->onTap("bg", [this, id = realm.id, minFight = row.minFight] { choose(id, minFight); }, Click::Silent);
  list.add(*card);
}

void SkyDreamLandPanel::choose(int64_t realmId, int minFight) {
  if (models::skyDreamLandInfo->leftTime > 0) {
    if (selfInfo().combat < minFight) return notice().tip(texts("SkyDreamLandPanel.text1") + realmBound(minFight));
    return enter(realmId);
  }
  if (!purse::check({PayType::GOLD, REALM_TIME_PRICE})) return;
  Alert::ask(*this, {.text = texts("SkyDreamLandPanel.text7", ColorType::ITEMCOLOR5_STR), .onOk = [this, realmId] { enter(realmId); }});
}

void SkyDreamLandPanel::enter(int64_t realmId) {
  CommonMessageAdder::sendSkyDreamLandEnter(realmId);
  dispose();
}
