/*
 * Lets the player select a kind of guard, then call one or upgrade the kind, paying with the
 * team's score. Prices, stars and calls come from the shared record in copyInfo, while the panel
 * itself stores only the selection. Taps check the conditions and send a request without touching
 * the record. The record's events then redraw the panel, so new numbers appear only once the
 * record has changed.
 */
#include "features/guard/guards_panel.h"

#include "core/events/guard.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/static/world/monster_template.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/figures/standing_figure.h"

namespace {
DefenesCopyInfo& guardRecord() { return models::copyInfo->defenesCopyInfo; }

// Returns the table row for a kind of guard with `extraStars` more stars than it has now; nullptr if there is no such row.
const DefCopyMonsterTemplateInfo* guardRow(GuardKind::Kind kind, int extraStars = 0) {
  // Kinds count from 1 and the stars array from 0, so `kind` must be a real guard and never none;
  // callers test for none first. Kind 2 with 3 stars and extraStars 1 looks up the row of kind 2
  // with 4 stars.
  return allTemplates::defCopyMonsterTemplateList->getMonster(kind, guardRecord().stars[kind - 1] + extraStars);
}

// The price of an upgrade stands in the row of the current level. The next row is only looked up
// to learn whether there is a further level; if not, a text replaces the price. Without a current
// row the label stays empty.
std::string upgradePriceText(GuardKind::Kind kind) {
  auto* row = guardRow(kind);
  if (!row) return "";
  return guardRow(kind, 1) ? std::to_string(row->updateScore) : texts("CopySHUpdatePanel.text15");
}
}  // namespace

CopySHUpdatePanel::CopySHUpdatePanel() : PopUp("DefenedHeroCallPanel", "close_btn", Click::Silent) {
  using namespace GlobalEventType;
  showCaptions();
  for (auto kind : GuardKind::ALL) {
    showArt(formatText("item%sImage", kind), "outPic/ui_defcopyUpdateBg.png");
    onTap(formatText("item%sImage", kind), [this, kind] { select(kind); }, Click::Silent);
    showFigure(at<Widget>(formatText("figurePlace%s", kind)), kind == GuardKind::defender ? "100804" : "100102");
  }
  onTap("ok_btn", [this] { upgradeGuard(); });
  onTap("call_btn", [this] { callGuard(); });
  for (auto event : {defCopy_callListUpdate, defCopy_calledListUpdate, defCopy_teamListUpdate})
    guardRecord().addEventListener(event, &CopySHUpdatePanel::update, this);
  // The selection is none already; the call hides both selection marks before the first drawing.
  select(GuardKind::none);
  update();
}

void CopySHUpdatePanel::showCaptions() {
  constexpr std::pair<const char*, int> CAPTIONS[] = {{"LabelBMFont_8508", 1}, {"ok_btn", 2},    {"call_btn", 3},   {"tipLabel1", 4},
                                                      {"tipLabel3", 6},        {"tipLabel4", 7}, {"tipLabel5", 4},  {"tipLabel6", 6},
                                                      {"tipLabel8", 7},        {"nameLabel", 8}, {"nameLabel1", 9}, {"carrerLabel", 10}};
  for (auto [label, number] : CAPTIONS) set(label, texts(formatText("CopySHUpdatePanel.text%s", number)));
  for (auto* label : {"tipLabel2", "tipLabel7"}) set(label, texts(Word::careerColon));
  set("carrerLabel1", texts(Word::attack));
}

void CopySHUpdatePanel::update() {
  constexpr int STAR_COUNT = 5;
  auto& record = guardRecord();
  // Each kind has two price labels, numbered from its own number: kind 1 uses content1 for the
  // upgrade and content2 for the call, kind 2 uses content3 and content4.
  for (auto kind : GuardKind::ALL) {
    auto* row = guardRow(kind);
    set(formatText("content%s", 2 * kind - 1), upgradePriceText(kind));
    set(formatText("content%s", 2 * kind), row ? std::to_string(row->score) : "");
    set(kind == GuardKind::defender ? "promtLabel" : "promtLabel1", texts("CopySHUpdatePanel.text17"), record.getCalledCount(kind),
        texts(Word::pieces));
    for (int star = 1; star <= STAR_COUNT; ++star)
      showGrey(formatText(kind == GuardKind::defender ? "start%s" : "starts%s", star), star >= record.stars[kind - 1]);
  }
  set("scoreLabel", texts("CopySHUpdatePanel.text16"), record.totalScore);
  updateButtons();
}

void CopySHUpdatePanel::select(GuardKind::Kind kind) {
  selectedKind_ = kind;
  show("select1", kind == GuardKind::defender);
  show("select2", kind == GuardKind::attacker);
  updateButtons();
}

void CopySHUpdatePanel::updateButtons() {
  // With nothing selected the upgrade button stays lit, so a tap can tell the player to choose a
  // guard first. The test for none also has to stand on the left, because guardRow() would read
  // the stars array out of range for it.
  greyUnless(at<Button>("ok_btn"), selectedKind_ == GuardKind::none || guardRow(selectedKind_, 1));
  // The limit applies to both kinds together, so this button doesn't depend on the selection.
  greyUnless(at<Button>("call_btn"), std::ssize(guardRecord().calledList) < CalledGuards::MAX_CALLS);
}

// The order of the checks matters: none must be ruled out before any row is looked up, and the row
// must exist before its price is read. A score equal to the price is enough, so 300 points pay for
// an upgrade that costs 300.
void CopySHUpdatePanel::upgradeGuard() {
  if (selectedKind_ == GuardKind::none) return notice().showTip(texts("CopySHUpdatePanel.text11"));
  if (!guardRow(selectedKind_) || !guardRow(selectedKind_, 1)) return notice().showTip(texts("CopySHUpdatePanel.text12"));
  if (guardRecord().totalScore < guardRow(selectedKind_)->updateScore) return notice().showTip(texts(Word::notEnoughPoints));
  SceneMessageSender::sendCopyNpcUpdate(selectedKind_);
}

void CopySHUpdatePanel::callGuard() {
  // A kind without a table row gets the same tip as no selection. After this line the row can be
  // used without another check.
  if (selectedKind_ == GuardKind::none || !guardRow(selectedKind_)) return notice().showTip(texts("CopySHUpdatePanel.text11"));
  if (guardRecord().totalScore < guardRow(selectedKind_)->score) return notice().showTip(texts(Word::notEnoughPoints));
  // Checks the limit itself instead of relying on the look of the button.
  if (std::ssize(guardRecord().calledList) >= CalledGuards::MAX_CALLS) return notice().showTip(texts("CopySHUpdatePanel.text14"));
  SceneMessageSender::sendCopyNpcCall(selectedKind_);
}
