/*
 * Shows the wheel and takes a draw through its steps. askToDraw has the price confirmed, sends the
 * pick and starts the arrow; the server's answer reaches spin_ as the washGold_index event and
 * names the cell. The prizes come in a separate event and go to awardPanel_. While the arrow runs,
 * the buttons are locked.
 */
#include "features/wheels/wash_gold_panel.h"

#include <ranges>

#include "core/markup.h"
#include "core/words.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/welfare/wheel_template.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "features/wheels/paid_draw.h"
#include "features/wheels/wash_gold_info.h"
#include "protocol/wheels.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/text/wording.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace {

// The result is markup for showRichText, so the player's name is escaped to keep it from being
// read as tags. An item without a template gives an empty string, and that winner then leaves no
// blank line either.
std::string bigWinLine(const WashGoldWinner& win) {
  std::string name = escapeMarkup(win.name);
  if (WashGoldTemplateList::isGold(win.templateId))
    return texts("WashGoldPanel.text11", ColorType::TIPTITLE_COLOR_STR, win.serverId, name, win.amount) + "\n";
  auto* goods = allTemplates::goodsTemplateList->getTemplate(win.templateId);
  if (!goods) return {};
  return texts("WashGoldPanel.text12", ColorType::TIPTITLE_COLOR_STR, win.serverId, name, win.amount,
               ColorType::getColorStrByQuality(goods->quality), goods->name) +
         "\n";
}

}  // namespace

WashGoldPanel::WashGoldPanel()
    : PopUp("washGoldPanel"),
      spin_(*this, at<Widget>("arrowIcon"), {.framesPerSpeed = 5}, {WashGoldMessageSender::sendGetAward, [this] { refreshButtons(); }}),
      timeLeft_(at<Label>("countdownLabel"), &models::consumenGiftInfo->washGoldEndTime) {
  setCaptions(
      *this,
      {{"countdownLabel_Copy1", "WashGoldPanel.text1"}, {"Label_729240", "WashGoldPanel.text2"}, {"Label_832040", "WashGoldPanel.text10"}});
  showArt("bg", "outPic/washGold_1.png");
  showArt("bg2", "outPic/washGold_2.png");
  fillCells(*this, "cell", WHEEL_CELLS, allTemplates::washGoldTemplateList->prizes());
  onTap("btn1", [this] { askToDraw(1); });
  onTap("btn2", [this] { askToDraw(10); });
  onHelpTap(*this, "Label_832040", "10033");
  onTap("ok_btn_Copy0", [this] {
    dispose();
    openRecharge();
  });
  // The model may already know the number of draws, so it is shown at once. The empty list fills
  // the winners' labels with their placeholders until the server answers.
  updateUserTime();
  updateBigAwardList({});
  // The listeners come before the request, so that no answer can arrive unheard.
  addListeners();
  WashGoldMessageSender::sendForWashGoldInfo();
}

void WashGoldPanel::addListeners() {
  using namespace GlobalEventType;
  auto& wash = *models::washGoldInfo;
  wash.addEventListener(washGold_index, &Spin::pickReturn, &spin_);
  wash.addEventListener(washGold_infoUpdate, &WashGoldPanel::updateInfo, this);
  wash.addEventListener(washGold_bigAwardList, &WashGoldPanel::updateBigAwardList, this);
  wash.addEventListener(washGold_times, &WashGoldPanel::updateUserTime, this);
  wash.addEventListener(washGold_awardList, &WashGoldPanel::awardReturn, this);
}

void WashGoldPanel::askToDraw(int times) {
  // Ten draws need ten left: with 9 left, askToDraw(10) is refused with text8, while askToDraw(1)
  // goes on to the question. A value other than 1 gets the price and texts of ten.
  bool isSingle = times == 1, hasEnoughDraws = models::washGoldInfo->times >= times;
  std::string_view refusalKey = isSingle ? "WashGoldPanel.text5" : "WashGoldPanel.text8";
  PaidDraw draw{.noDrawLeftKey = hasEnoughDraws ? "" : refusalKey,
                .price = isSingle ? WashTimes::PRICE : WashTimes::PRICE_OF_TEN,
                .noGoldKey = Synonym::notEnoughDiamonds,
                .question = texts(isSingle ? "WashGoldPanel.text7" : "WashGoldPanel.text9"),
                .noAlertKey = NoAlertUtils::WASH_GOLD};
  askForDraw(*this, draw, [this, times] {
    // Runs after the player has confirmed. refreshButtons must follow start(), because it reads
    // isRunning() to lock the buttons.
    WashGoldMessageSender::sendPick(times);
    spin_.start();
    refreshButtons();
  });
}

void WashGoldPanel::refreshButtons() {
  // The recharge button is locked too, because it closes this window and would cut off a running
  // draw.
  for (auto* button : {"btn1", "btn2", "ok_btn_Copy0"}) at<Widget>(button).touchable(!spin_.isRunning());
}

void WashGoldPanel::updateUserTime() { set("canUseLabel", models::washGoldInfo->times); }

void WashGoldPanel::updateInfo(int maxAward) { set("goldNum", maxAward); }

void WashGoldPanel::updateBigAwardList(const WashGoldWinners& winners) {
  std::string lines;
  for (auto& win : winners.goods | std::views::take(WashBigAwardList::MAX_LATEST)) lines += bigWinLine(win);
  showRichText("nameListLabel", lines.empty() ? texts("WashGoldPanel.nobody") : lines);
  // Rows count from 1, like the labels name1 and gold1. All rows are written each time, so a
  // shorter list replaces old names with the placeholder and clears their amounts.
  for (size_t row = 1; row <= WashBigAwardList::MAX_GOLD; ++row) {
    auto* win = findNth(winners.gold, row);
    set(formatText("name%s", row), win ? withServer(win->serverId, win->name) : texts("WashGoldPanel.text3"));
    set(formatText("gold%s", row), win ? std::to_string(win->amount) + texts(Word::diamonds) : "");
  }
}

void WashGoldPanel::awardReturn(const std::vector<GoodsCount>& won) {
  // A single prize opens no award window; this is for draws with several prizes.
  if (won.size() <= 1) return;
  Rewards prizes = won;
  // Works on a copy, as the event's list is const. A gold prize is shown with count 1 whatever its
  // count was, so 500 becomes 1; other prizes keep theirs.
  for (auto& prize : prizes)
    if (WashGoldTemplateList::isGold(prize.templateId)) prize.count = 1;
  awardPanel_.reopen().show(prizes);
}
