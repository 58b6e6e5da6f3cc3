#include "features/companions/god_talent_panel.h"

#include <numeric>

#include "core/events/companion.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/companions/companions.h"
#include "data/model/companions/god_talent_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_template.h"
#include "engine/base/log.h"
#include "features/companions/companion_tabs.h"
#include "protocol/companions.h"
#include "ui/kit/cells/luck_grid.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/kit/shared/attribute_rows.h"
#include "ui/kit/shared/companion_stand.h"
#include "ui/kit/shared/price_view.h"
#include "ui/kit/windows/alert.h"

namespace {
constexpr int SYMBOL_A = 160757, SYMBOLS = 5;  // item id of the first symbol; the fifth symbol appears only while the slots spin
constexpr int UNASKED_DRAWS = 4;               // draws per day that need no confirmation
constexpr const char* NO_MATCH = "ABCD";

struct Combinations {
  int times;
  std::string_view symbols;
};
constexpr Combinations COMBINATIONS[] = {
    {1, "ABCD AACC AADD BBCC BBDD"}, {2, "AABB"},  {3, "CCDD"},  {4, "AAAB AAAC AAAD"}, {5, "BBBA BBBC BBBD"}, {8, "CCCA CCCB CCCD"},
    {10, "DDDA DDDB DDDC"},          {15, "AAAA"}, {20, "BBBB"}, {25, "CCCC"},          {30, "DDDD"}};

const GodTalentTemplateInfo* nextDraw() { return allTemplates::godTalentTemplateList->drawAfter(models::godTalentInfo->today_times); }
int drawsOfTheDayLeft() { return allTemplates::godTalentTemplateList->drawsADay() - models::godTalentInfo->today_times; }
}  // namespace

GodTalentPanel::GodTalentPanel()
    : BasePanel("shenbingB"),
      stand_(put<CompanionStand>("stand", CompanionKind::god, selfInfo().career, "outPic/xiaofei_bg.png")),
      attributes_(put<AttributeRows>("attributes", companionFacts(CompanionKind::god).attributes)) {
  stand_.showStage(std::max(1, models::companions->of(CompanionKind::god).stage));
  std::vector<int> symbols(SYMBOLS);
  std::iota(symbols.begin(), symbols.end(), SYMBOL_A);
  int number = 0;
  for (auto& slot : slots_) {
    slot = &put<LuckGrid>(filled("item_panel_%s", ++number), symbols);
    std::ranges::rotate(symbols, symbols.begin() + 1);
  }
  set("talentBtn", texts("RiderTalentPanel.text18"));
  onTap("talentBtn", [] { openCompanionPage(CompanionKind::god); });
  onTap("start_btn", [this] { tapStart(); });
  onHelpTap(*this, "helpBtn", "10069");
  initView();
  models::godTalentInfo->addEventListener(GlobalEventType::god_talent_update, &GodTalentPanel::infoUpdate, this);
}

void GodTalentPanel::initView() {
  auto& info = *models::godTalentInfo;
  wish_ = info.wish;
  set("zhufuLabel", info.wish, "/", GodTalentInfo::FULL_WISH);
  percent("zhufuBar", static_cast<float>(std::clamp(info.wish, 0, GodTalentInfo::FULL_WISH)));

  bool usedUp = drawsOfTheDayLeft() <= 0;
  set("hintLabel1", texts("GodTalentPanel.text1", usedUp ? info.recharge_times : drawsOfTheDayLeft()));
  set("hintLabel2", texts("GodTalentPanel.text3", GodTalentInfo::RECHARGE_A_DRAW - info.recharge));
  show("hintLabel2", usedUp);

  GodTalentTemplateInfo draw = nextDraw() ? *nextDraw() : GodTalentTemplateInfo{};
  attributes_.showValues(info.attrList);
  attributes_.showGains(draw.attrList);
  stand_.showFight(static_cast<int64_t>(combatOf(info.attrList)));
  set("nextFightLabel", "+", static_cast<int64_t>(combatOf(draw.attrList)));
  set("start_btn", texts(draw.cost > 0 ? "GodTalentPanel.text4" : "GodTalentPanel.text5"));
  lookUsable(at<Button>("start_btn"), !usedUp || info.recharge_times > 0);
  show("priceArea", draw.cost > 0);
  showPrice(*this, "priceArea", {PayType::GOLD, draw.cost});
}

void GodTalentPanel::tapStart() {
  if (serverSocket().awaits(MessageType::GOD_TALENT_UP_LEVEL)) return notice().tip(texts("GodTalentPanel.noResult"));
  auto& info = *models::godTalentInfo;
  auto* draw = nextDraw();
  if (!draw || (drawsOfTheDayLeft() <= 0 && info.recharge_times <= 0)) return notice().tip(texts("GodTalentPanel.text6"));
  if (info.today_times < UNASKED_DRAWS) return startDraw();
  if (selfInfo().moneyInfo.gold < draw->cost) return notice().tip(texts("WashGoldPanel.text6"));
  Alert::ask(*this, {.text = texts("GodTalentPanel.text7", draw->cost),
                     // No `price`, so that "do not ask again" covers all draws of the day, although each costs more than the one before.
                     .noAlertKey = NoAlertUtils::GOD_TALENT,
                     .onOk = [this] { startDraw(); }});
}

void GodTalentPanel::startDraw() {
  for (auto* slot : slots_) slot->start();
  at<Button>("start_btn").touchable(false);
  at<Button>("start_btn").grey(true);
  count_ = 0;
  agreedGold_ = nextDraw()->cost;
  ticks().addTick(&GodTalentPanel::tick, this);
}

void GodTalentPanel::tick() {
  if (++count_ == FRAMES_TO_REQUEST) {
    if (nextDraw()->cost > agreedGold_) return land(NO_MATCH);  // the free draw may have been used since the player agreed
    sentAt_ = ticks().currentTime();
    CommonMessageAdder::sendGodTalentUpLevel();
  } else if (sentAt_ && ticks().currentTime() - *sentAt_ >= PATIENCE) {
    land(NO_MATCH);
    notice().tip(texts("GodTalentPanel.noResult"));
  }
}

// Shows the new state. If a draw is running, this is its result. The server also sends the state without a draw: on a new day, and after
// the player has bought gold.
void GodTalentPanel::infoUpdate() {
  auto& info = *models::godTalentInfo;
  if (sentAt_) {
    land(combinationOf(info.times));
    if (info.times > 1) notice().tip(texts("GodTalentPanel.text8", info.times));
  }
  if (info.wish > wish_ && onScene()) PlusNumberEffect::show(info.wish - wish_, at<Widget>("zhufuLabel").windowRect().centre());
  initView();
}

std::string GodTalentPanel::combinationOf(int times) {
  auto* row = std::ranges::find(COMBINATIONS, times, &Combinations::times);
  if (row == std::end(COMBINATIONS)) return logLine("未找到相关倍数配置"), NO_MATCH;
  auto choices = splitString(row->symbols, " ");
  std::string symbols = choices[random_() % choices.size()];
  std::ranges::shuffle(symbols, random_);
  return symbols;
}

void GodTalentPanel::land(std::string symbols) {
  sentAt_.reset();
  ticks().removeTick(&GodTalentPanel::tick, this);
  at<Button>("start_btn").touchable(true);
  at<Button>("start_btn").grey(false);
  for (size_t i = 0; i < slots_.size(); ++i) slots_[i]->stop(SYMBOL_A + symbols[i] - 'A');
}
