/*
 * Plays a draw for the god weapon as a spin of four slots. A tap runs askToDraw, then startDraw,
 * and 40 frames later requestResult asks the server. The answer arrives as an update of
 * models::godTalentInfo, upon which infoUpdate stops the slots on symbols that fit the multiplier
 * and redraws the page. requestedAtMs_ holds a value from the request until its answer or timeout,
 * which is how infoUpdate tells a result from other updates.
 */
#include "features/companions/god_talent_panel.h"

#include <numeric>

#include "core/events/companions.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/companions/companions.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_template.h"
#include "engine/base/chance.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "features/companions/companion_tabs.h"
#include "features/companions/god_talent_info.h"
#include "features/companions/luck_grid.h"
#include "protocol/companions.h"
#include "ui/kit/companions/companion_stand.h"
#include "ui/kit/controls/attribute_rows.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/windows/alert.h"

namespace {
constexpr int FIRST_SYMBOL_ID = 160757;  // an item
constexpr int SYMBOL_COUNT = 5;          // the fifth symbol appears only while the slots spin
constexpr int UNCONFIRMED_DRAWS_PER_DAY = 4;
// Four different symbols, also shown when a draw brings no result. It needs one letter per slot,
// as stopSlots reads four.
constexpr const char* NO_MATCH = "ABCD";

// `symbols` holds four-letter words separated by spaces, and A to D stand for the first four
// symbol ids. The order of letters in a word has no meaning, since pickSymbols shuffles them.
struct Combinations {
  int times;
  std::string_view symbols;
};
constexpr Combinations COMBINATIONS[] = {
    {1, "ABCD AACC AADD BBCC BBDD"}, {2, "AABB"},  {3, "CCDD"},  {4, "AAAB AAAC AAAD"}, {5, "BBBA BBBC BBBD"}, {8, "CCCA CCCB CCCD"},
    {10, "DDDA DDDB DDDC"},          {15, "AAAA"}, {20, "BBBB"}, {25, "CCCC"},          {30, "DDDD"}};

const GodTalentTemplateInfo* findNextDraw() {
  return allTemplates::godTalentTemplateList->nextDrawAfter(models::godTalentInfo->today_times);
}
int dailyDrawsLeft() { return allTemplates::godTalentTemplateList->drawsPerDay() - models::godTalentInfo->today_times; }
}  // namespace

GodTalentPanel::GodTalentPanel()
    : BasePanel("shenbingB"),
      stand_(put<CompanionStand>("stand", CompanionKind::god, selfInfo().career, "outPic/xiaofei_bg.png")),
      attributes_(put<AttributeRows>("attributes", companionFacts(CompanionKind::god).attributes)) {
  stand_.showStage(std::max(1, models::companions->of(CompanionKind::god).stage));
  // Rotating the ids by one per slot makes the slots open on different symbols, because LuckGrid
  // first shows the front of its list: 160757 in the first slot, 160758 in the second.
  std::vector<int> symbols(SYMBOL_COUNT);
  std::iota(symbols.begin(), symbols.end(), FIRST_SYMBOL_ID);
  for (auto [number, slot] : numbered(slots_)) {
    slot = &put<LuckGrid>(formatText("item_panel_%s", number), symbols);
    std::ranges::rotate(symbols, symbols.begin() + 1);
  }
  set("talentBtn", texts("RiderTalentPanel.text18"));
  onTap("talentBtn", [] { openCompanionPage(CompanionKind::god); });
  onTap("start_btn", [this] { askToDraw(); });
  onHelpTap(*this, "helpBtn", "10069");
  initView();
  models::godTalentInfo->addEventListener(GlobalEventType::god_talent_update, &GodTalentPanel::infoUpdate, this);
}

// Redraws the page from the model. It also overwrites previousWish_, so a comparison with the old
// wish has to happen before this call.
void GodTalentPanel::initView() {
  auto& info = *models::godTalentInfo;
  previousWish_ = info.wish;
  set("zhufuLabel", info.wish, "/", GodTalentUpdate::FULL_WISH);
  showPercent("zhufuBar", static_cast<float>(std::clamp(info.wish, 0, GodTalentUpdate::FULL_WISH)));

  bool isUsedUp = dailyDrawsLeft() <= 0;
  set("hintLabel1", texts("GodTalentPanel.text1", isUsedUp ? info.recharge_times : dailyDrawsLeft()));
  set("hintLabel2", texts("GodTalentPanel.text3", GodTalentUpdate::GOLD_PER_EXTRA_DRAW - info.recharge));
  show("hintLabel2", isUsedUp);

  GodTalentTemplateInfo draw = findNextDraw() ? *findNextDraw() : GodTalentTemplateInfo{};
  attributes_.showValues(info.attrList);
  attributes_.showGains(draw.attrList);
  stand_.showFight(static_cast<int64_t>(combatPowerOf(info.attrList)));
  set("nextFightLabel", "+", static_cast<int64_t>(combatPowerOf(draw.attrList)));
  set("start_btn", texts(draw.cost > 0 ? "GodTalentPanel.text4" : "GodTalentPanel.text5"));
  greyUnless(at<Button>("start_btn"), !isUsedUp || info.recharge_times > 0);
  show("priceArea", draw.cost > 0);
  showPrice(*this, "priceArea", {PayType::GOLD, draw.cost});
}

void GodTalentPanel::askToDraw() {
  // checkTimeout frees the button while the reply may still be on its way, so the button's state
  // alone cannot prevent a second request.
  if (serverSocket().isAwaiting(MessageType::GOD_TALENT_UP_LEVEL)) return notice().showTip(texts("GodTalentPanel.noResult"));
  auto& info = *models::godTalentInfo;
  auto* draw = findNextDraw();
  if (!draw || (dailyDrawsLeft() <= 0 && info.recharge_times <= 0)) return notice().showTip(texts("GodTalentPanel.text6"));
  // Values 0 to 3 let the first four draws of the day start without the question.
  if (info.today_times < UNCONFIRMED_DRAWS_PER_DAY) return startDraw(draw->cost);
  if (!purse::has({PayType::GOLD, draw->cost})) return notice().showTip(texts(Synonym::notEnoughDiamonds));
  Alert::ask(*this, {.text = texts("GodTalentPanel.text7", draw->cost),
                     // No `price`, so that "do not ask again" covers all draws of the day, although each costs more than the one before.
                     .noAlertKey = NoAlertUtils::GOD_TALENT,
                     .onOk = [this, price = draw->cost] { startDraw(price); }});
}

// Locks the button, which stopSlots releases. requestedAtMs_ is still empty during the delay, so
// an update arriving then is not taken for the result.
void GodTalentPanel::startDraw(int agreedPrice) {
  for (auto* slot : slots_) slot->start();
  at<Button>("start_btn").touchable(false);
  showGrey("start_btn", true);
  agreedPrice_ = agreedPrice;
  ticks().callAfter(REQUEST_DELAY_FRAMES, &GodTalentPanel::requestResult, this);
}

void GodTalentPanel::requestResult() {
  // Looks the draw up again, because the state can change during the delay. A higher price ends
  // the spin without a request: agreed 0 and now 20 stops here, while agreed 20 and now 0 goes on.
  auto* draw = findNextDraw();
  if (!draw || draw->cost > agreedPrice_) return stopSlots(NO_MATCH);  // the free draw may have been used since the player agreed
  requestedAtMs_ = ticks().currentTime();
  CommonMessageAdder::sendGodTalentUpLevel();
  ticks().addTick(&GodTalentPanel::checkTimeout, this);
}

void GodTalentPanel::checkTimeout() {
  // stopSlots clears requestedAtMs_ and removes this tick together, so the value is present here.
  // An answer after the timeout merely refreshes the page.
  if (ticks().currentTime() - *requestedAtMs_ < RESULT_TIMEOUT_MS) return;
  stopSlots(NO_MATCH);
  notice().showTip(texts("GodTalentPanel.noResult"));
}

// Shows the new state. If a draw is running, this is its result. The server also sends the state without a draw: on a new day, and after
// the player has bought gold.
void GodTalentPanel::infoUpdate() {
  auto& info = *models::godTalentInfo;
  if (requestedAtMs_) {
    // Has to precede initView: stopSlots enables the button unconditionally, and initView greys it
    // again if no draws are left.
    stopSlots(pickSymbols(info.times));
    if (info.times > 1) notice().showTip(texts("GodTalentPanel.text8", info.times));
  }
  if (info.wish > previousWish_ && onScene())
    PlusNumberEffect::show(info.wish - previousWish_, at<Widget>("zhufuLabel").windowRect().centre());
  initView();
}

// For 4 this picks AAAB, AAAC or AAAD and may shuffle AAAC into ACAA. An unlisted multiplier such
// as 6 gets NO_MATCH.
std::string GodTalentPanel::pickSymbols(int times) {
  auto* row = findBy(COMBINATIONS, times, &Combinations::times);
  if (!row) {
    logLine("未找到相关倍数配置");
    return NO_MATCH;
  }
  auto choices = splitString(row->symbols, " ");
  std::string symbols = chance::pick(choices);
  chance::shuffle(symbols);
  return symbols;
}

void GodTalentPanel::stopSlots(std::string symbols) {
  requestedAtMs_.reset();
  ticks().removeTick(&GodTalentPanel::checkTimeout, this);
  at<Button>("start_btn").touchable(true);
  showGrey("start_btn", false);
  // 'A' gives 160757 and 'D' gives 160760. Each slot settles at its next step, not at once.
  for (size_t i = 0; i < slots_.size(); ++i) slots_[i]->stop(FIRST_SYMBOL_ID + symbols[i] - 'A');
}
