#include "features/home/tie_jiang_panel.h"

#include "core/events/companion.h"
#include "core/events/goods.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/static/companions/five_equip_template.h"
#include "features/home/home_info.h"
#include "ui/kit/cells/five_equip_info_grid.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/kit/shared/furnace_grid.h"
#include "ui/kit/shared/price_view.h"
#include "ui/kit/text/captions.h"

namespace {
constexpr int KINDS = 7, PLACES = 4, FORGE_INTERVAL = 20;        // FORGE_INTERVAL in frames
constexpr int KIND_NAMES[KINDS] = {14, 15, 17, 16, 19, 20, 21};  // numbers N of the texts "common.btnlabelN"

const TieJiangTemplateInfo* nextSmithyRow(const Ref<FiveEquipInfo>& piece) {
  return piece ? allTemplates::tieJiangTemplateList->getTemplate(piece->strengthLevel + 1) : nullptr;
}
const char* shortageFor(const TieJiangTemplateInfo& row) {
  if (models::goodsInfoList->getGoodsCount(row.needGoodsId) < row.needCount) return "EquipStrengthView.text12";
  return purse::has({PayType::COPPER, row.needCopper}) ? nullptr : "common.btnlabel12";
}
bool smithyTakes(int kind) {
  auto level = allTemplates::homeTemplateList->getTJSystemOpenLevel(kind);
  return level && *level <= models::homeInfo->hall().smithyLevel;
}
// The first slot that holds a piece. If `payable`, ignores pieces whose next level the player cannot pay for. Returns 0 if there is none.
int firstPlace(int kind, bool payable) {
  for (int place = 1; place <= PLACES; ++place) {
    auto piece = models::fiveEquipList->getFiveEquipInfo(kind, place);
    auto* row = nextSmithyRow(piece);
    if (piece && (!payable || (row && !shortageFor(*row)))) return place;
  }
  return 0;
}
}  // namespace

bool canForgeInSmithy(int kind) {
  for (int each = 1; each <= KINDS; ++each)
    if ((kind == 0 || kind == each) && smithyTakes(each) && firstPlace(each, true)) return true;
  return false;
}

TieJiangPanel::TieJiangPanel()
    : BuildingPanel("TieJiangPanel", Building::smithy),
      pieceCell_(put<FiveEquipInfoGrid>("pieceCell")),
      materialCell_(put<FurnaceGrid>("materialCell")),
      run_({.first = 1,
            .interval = FORGE_INTERVAL,
            .request = [this] { return forgeOnce(); },
            .changed = [this](bool running) { set("forgeBtn", texts(running ? "LingMaiPanel.text3" : "TieJiangPanel.text5")); }}) {
  using namespace GlobalEventType;
  set("titleLabel", texts("TieJiangPanel.text3"), " Lv.", models::homeInfo->hall().smithyLevel);
  setCaptions(*this, {{"forgeBtn", "TieJiangPanel.text5"},
                      {"levelCaption", "common.btnlabel27"},
                      {"fightCaption", "DrevoItemPanel.text3"},
                      {"luckCaption", "LingMaiPanel.text11"},
                      {"heldCaption", "TieJiangPanel.text1"},
                      {"costCaption", "NumberPanel.text5"},
                      {"materialCaption", "SceneTryCopyPanel.text4"},
                      {"pieceCaption", "common.btnlabel23"}});
  for (int kind = 1; kind <= KINDS; ++kind) {
    set(filled("kindBtn%s", kind), texts(filled("common.btnlabel%s", KIND_NAMES[kind - 1])));
    at<Button>(filled("kindBtn%s", kind)).grey(!smithyTakes(kind));
    onTap(filled("kindBtn%s", kind), [this, kind] { tapTab(kind); });
  }
  for (int place = 1; auto*& cell : cells_) {
    cell = &put<FiveEquipInfoGrid>(filled("placeCell%s", place));
    cell->setClickHandler([this, place] { selectItem(place); });
    ++place;
  }
  showBalance(*this, "copper", PayType::COPPER);
  onTap("forgeBtn", [this] { tapForge(); });
  onHelpTap(*this, "helpBtn", "10054", WIDE_HELP);
  purse::watch(&TieJiangPanel::updateDots, this);
  bus().addEventListener(five_strengthLevel_update, &TieJiangPanel::levelRose, this);
  models::fiveEquipList->addEventListener(playerInfo_xiaoFeiEquipUpdate, &TieJiangPanel::luckChanged, this);
  setTabIndex(1);
}

void TieJiangPanel::dispose() {
  run_.stop();
  BuildingPanel::dispose();
}

Ref<FiveEquipInfo> TieJiangPanel::chosenPiece() const { return models::fiveEquipList->getFiveEquipInfo(kind_, place_); }

void TieJiangPanel::tapTab(int kind) {
  if (smithyTakes(kind)) setTabIndex(kind);
  else if (auto level = allTemplates::homeTemplateList->getTJSystemOpenLevel(kind)) notice().tip(texts("TieJiangPanel.text2", *level));
}

void TieJiangPanel::setTabIndex(int kind) {
  if (kind == kind_) return;
  run_.stop();  // the automatic attempts were for the previous piece
  kind_ = kind;
  for (int each = 1; each <= KINDS; ++each) {
    frame(filled("kindBtn%s", each), each == kind ? "btn/ui_tabBtn1_2.png" : "btn/ui_tabBtn1_1.png");
    at<Label>(filled("kindBtn%s/btnLabel", each)).tint(each == kind ? palette::ink : palette::ivory);
  }
  int payable = firstPlace(kind, true);
  place_ = payable ? payable : firstPlace(kind, false);
  update();
}

void TieJiangPanel::selectItem(int place) {
  if (place == place_ || !models::fiveEquipList->getFiveEquipInfo(kind_, place)) return;
  run_.stop();
  place_ = place;
  update();
}

void TieJiangPanel::update() {
  for (int place = 1; auto* cell : cells_) {
    auto worn = models::fiveEquipList->getFiveEquipInfo(kind_, place);
    cell->setInfo(worn);
    cell->showSelectedIcon(place == place_);
    set(filled("placeCell%s/nameLabel", place), worn ? "" : texts(filled("XiaofeiComparePanel.text%s", (kind_ - 1) * PLACES + place)));
    ++place;
  }
  updateDots();
  auto piece = chosenPiece();
  pieceCell_.setInfo(piece);
  luck_ = piece ? piece->luckValue : 0;
  show("levelBox", nextSmithyRow(piece));
  lookUsable(at<Button>("forgeBtn"), nextSmithyRow(piece));
  if (nextSmithyRow(piece)) return showNextLevel(*piece);
  run_.stop();
  materialCell_.clear();
  bool top = piece && piece->strengthLevel >= allTemplates::tieJiangTemplateList->getMaxLevel();
  percent("luckBar", top ? 100 : 0);
  set("luckLabel", top ? "MAX" : "");
  showPrice(*this, "cost", {PayType::COPPER, 0});
}

void TieJiangPanel::showNextLevel(const FiveEquipInfo& piece) {
  constexpr int FIGHT_A_REFINEMENT = 10000;
  auto& next = *nextSmithyRow(chosenPiece());
  auto* now = allTemplates::tieJiangTemplateList->getTemplate(piece.strengthLevel);
  int bonus = now ? now->fightPercent : 0;
  double base = fiveEquipFight(kind_, piece.stage, place_);
  percent("luckBar", percentOf(luck_, next.totalLuckValue));
  set("luckLabel", luck_, "/", next.totalLuckValue);
  materialCell_.showNeed(next.needGoodsId, next.needCount);
  showPrice(*this, "cost", {PayType::COPPER, next.needCopper}, {.inFull = true});
  set("levelLabel", "+", piece.strengthLevel, " → +", piece.strengthLevel + 1);
  set("fightLabel", std::floor(base * (100 + bonus) / 100 + piece.level * FIGHT_A_REFINEMENT), " (+",
      std::floor(base * (next.fightPercent - bonus) / 100), ")");
}

void TieJiangPanel::updateDots() {
  for (int kind = 1; kind <= KINDS; ++kind) showRedDot(at<Widget>(filled("kindBtn%s", kind)), canForgeInSmithy(kind));
}

void TieJiangPanel::luckChanged() {
  run_.answered();
  if (auto piece = chosenPiece(); piece && piece->luckValue > luck_)
    PlusNumberEffect::show(int64_t{piece->luckValue} - luck_, at<Widget>("luckBar").windowRect().centre());
  update();
}

void TieJiangPanel::tapForge() {
  if (run_.running()) run_.stop();
  else if (nextSmithyRow(chosenPiece())) run_.start();
  else notice().tip(texts(chosenPiece() ? "TieJiangPanel.text4" : "TieJiangPanel.noPiece"));
}

bool TieJiangPanel::forgeOnce() {
  auto* row = nextSmithyRow(chosenPiece());
  if (!row) return false;
  auto* shortage = shortageFor(*row);
  if (shortage) notice().tip(texts(shortage));
  else HomeMessageSender::duanZao(chosenPiece()->templateId);
  return !shortage;
}
