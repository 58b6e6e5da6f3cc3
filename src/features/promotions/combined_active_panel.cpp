/*
 * Shows the event pages for merged servers and sends the player's claims. The window makes a tab
 * for each known kind in the templates, and getPanel turns the kind into a page. The pages read
 * their fixed content from the template rows once, in their constructors. What changes comes from
 * models::combinedActiveInfo: its event leads through onChange to the updateView of each page that
 * has been built, selected or not.
 */
#include "features/promotions/combined_active_panel.h"

#include <algorithm>
#include <array>

#include "core/events/promotions.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/rewards.h"
#include "data/model/red_dots.h"
#include "data/model/server_clock.h"
#include "data/static/activities/event_gift_template.h"
#include "engine/base/find.h"
#include "engine/base/text.h"
#include "features/promotions/combined_wheel.h"
#include "features/promotions/promotion_models.h"
#include "protocol/promotions.h"
#include "ui/kit/cells/goods_label.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"

namespace {

using Merge = CombinedActiveRecord;
constexpr int BOARD_COUNT = 3;

// Base class of the pages that are updated whenever the server sends the state of the event for merged servers.
class MergePage : public OpenPage {
 protected:
  // The constructor only registers the listener. It can't call updateView, which is still pure
  // virtual at this point, so each derived constructor makes the first call itself once its fixed
  // parts are set.
  MergePage(std::string_view layout, int kind) : OpenPage(layout), rows_(allTemplates::combinedActiveTemplateList->getList(kind)) {
    models::combinedActiveInfo->addEventListener(GlobalEventType::combined_Active_Info, &MergePage::onChange, this);
  }

  // Boards are numbered from 1, rows_ from 0. A board without a template row still shows its gold
  // value but gets no reward, and of several rewards only the first is shown.
  void showBoards(const std::array<int, BOARD_COUNT>& goldValues) {
    for (auto [board, gold] : numbered(goldValues)) {
      set(formatText("valueLabel%s", board), texts("common.btnlabel71"), ":", gold, texts(Word::diamonds));
      Rewards rewards = board <= std::ssize(rows_) ? Rewards(rows_[board - 1]->awardList) : Rewards();
      if (!rewards.empty())
        showNamedReward(*this, formatText("cell%s", board), formatText("nameLabel%s", board), {rewards.front().templateId});
    }
  }

  std::vector<const CombinedActiveTemplateInfo*> rows_;

 private:
  void onChange() { updateView(*models::combinedActiveInfo); }
  virtual void updateView(const CombinedActiveInfo& info) = 0;
};

// Shows how far the player's recharge has come towards the next rebate. The condition of the first
// template row is the size of a step.
class CombinedActive1 final : public MergePage {
 public:
  CombinedActive1() : MergePage("CombineActive1", Merge::rebate) {
    setCaptions(
        *this,
        {{"ruleLabel", "CombinedActive1.text2"}, {"progressCaption", "CombinedActive1.text3"}, {"goldCaption", "CombinedActive1.text4"}});
    updateView(*models::combinedActiveInfo);
  }

 private:
  void updateView(const CombinedActiveInfo& info) override {
    // With a step of 1000 and a recharge of 2500, two steps are complete, the bar stands at 500 of
    // 1000 and 500 are missing. Without a positive step, the counts stay 0 and nothing is divided
    // by zero.
    int step = rows_.empty() ? 0 : rows_.front()->condition;
    int64_t steps = step > 0 ? info.recharge / step : 0;
    int64_t remainder = step > 0 ? info.recharge % step : 0;
    set("progressLabel", remainder, "/", step, texts("CombinedActive1.text5"));
    showPercent("progressBar", percentOf(remainder, step));
    set("missingLabel", texts("CombinedActive1.text7", step - remainder));
    set("goldLabel", steps * Merge::GOLD_PER_REBATE);
    bool isReady = step > 0 && info.canClaim(Merge::rebate);
    set("claimBtn", texts(isReady ? Word::claim : Word::recharge));
    showFrame("claimBtn", isReady ? "btn/ui_tabBtn1_3.png" : "btn/ui_tabBtn1_4.png");
    // The lambda keeps copies of isReady and step, so it has to be set anew in every update.
    // Otherwise the button could still open the recharge window when its text already offers a
    // claim.
    auto claimOrRecharge = [=] {
      if (isReady) CommonMessageAdder::sendCombinedActiveGet(Merge::rebate, step);
      else openRecharge();
    };
    onTap("claimBtn", claimOrRecharge, Click::Silent);
  }
};

// Has one claim button for each tier of the guild ranking. The tier is both the number of the
// board and the value that is sent to the server.
class CombinedActive3 final : public MergePage {
 public:
  CombinedActive3() : MergePage("CombineActive2", Merge::guildRanking) {
    set("ruleLabel", texts("CombinedActive3.text1"));
    showBoards({4888, 2888, 1888});
    for (int tier = 1; tier <= BOARD_COUNT; ++tier) {
      set(formatText("claimBtn%s", tier), texts(Word::claim));
      onTap(formatText("claimBtn%s", tier), [=] { CommonMessageAdder::sendCombinedActiveGet(Merge::guildRanking, tier); }, Click::Silent);
    }
    updateView(*models::combinedActiveInfo);
  }

 private:
  void updateView(const CombinedActiveInfo& info) override {
    // Both fields hold a tier: if clubAward is 2, only the second button can be claimed, and if
    // clubSign is 2, the second board counts as taken.
    for (int tier = 1; tier <= BOARD_COUNT; ++tier)
      showClaim(*this, formatText("claimBtn%s", tier), formatText("takenMark%s", tier),
                claimState(info.clubAward == tier, info.clubSign == tier));
  }
};

// Shares its layout with the guild ranking page but has nothing to claim, so it hides the flags
// and buttons and only marks the packs that the player has.
class CombinedActive4 final : public MergePage {
 public:
  CombinedActive4() : MergePage("CombineActive2", Merge::giftPacks) {
    set("ruleLabel", texts("CombinedActive4.text1"));
    showBoards({11888, 1888, 988});
    for (int board = 1; board <= BOARD_COUNT; ++board) {
      show(formatText("flagImg%s", board), false);
      show(formatText("claimBtn%s", board), false);
    }
    updateView(*models::combinedActiveInfo);
  }

 private:
  void updateView(const CombinedActiveInfo& info) override {  // boards 1 to 3 have the ids 3 to 1
    for (int board = 1; board <= BOARD_COUNT; ++board)
      show(formatText("takenMark%s", board), contains(info.hasIdList, BOARD_COUNT + 1 - board));
  }
};

// Offers a single gift, taken from the first template row, with up to five items.
class CombinedActive5 final : public MergePage {
 public:
  CombinedActive5() : MergePage("CombineActive3", Merge::mergeGift) {
    setCaptions(*this, {{"tipLabel", "CombinedActive5.text2"},
                        {"textLabel1", "CombinedActive5.text3"},
                        {"textLabel2", "CombinedActive5.text4"},
                        {"textLabel3", "CombinedActive5.text5"},
                        {"claimBtn", Word::claim}});
    if (!rows_.empty()) fillCells(*this, "cell", 5, rows_.front()->awardList);
    onTap("claimBtn", [] { CommonMessageAdder::sendCombinedActiveGet(Merge::mergeGift, 0); }, Click::Silent);
    updateView(*models::combinedActiveInfo);
  }

 private:
  void updateView(const CombinedActiveInfo& info) override {
    // 0 means that the gift can be claimed and 1 that it has been taken. With any other value it
    // is neither.
    showClaim(*this, "claimBtn", "takenMark", claimState(info.mergeAward == 0, info.mergeAward == 1));
  }
};

}  // namespace

CombinedActivePanel::CombinedActivePanel() : ActivityWindow("CombinedActivePanel.text6") {
  // Kinds outside this range get no tab. That is why the default case in getPanel can stand for
  // mergeGift; a new kind needs a change in both places.
  for (int kind : allTemplates::combinedActiveTemplateList->getTypeList())
    if (kind >= Merge::rebate && kind <= Merge::mergeGift)
      addRedDot(addTab(kind, texts(formatText("CombinedActivePanel.text%s", kind))), {Dot{PopType::combined, kind}});
  showTitle("outPic/combinedTitleImg.png");
  // This calls getPanel and showHeader, which are pure virtual in the base, so the first selection
  // belongs in this constructor and not in that of ActivityWindow.
  setIndex(0);
}

void CombinedActivePanel::jumpToTab(int kind) {
  // Falls back to the first tab, so a jump to an event that is not offered still ends on a page,
  // if there are any tabs.
  if (!selectTabOfKind(kind)) setIndex(0);
}

Ref<OpenPage> CombinedActivePanel::getPanel(int kind) {
  switch (kind) {
    case Merge::rebate: return make<CombinedActive1>();
    case Merge::wheel: return make<CombinedActive2>();
    case Merge::guildRanking: return make<CombinedActive3>();
    case Merge::giftPacks: return make<CombinedActive4>();
    default: return make<CombinedActive5>();
  }
}

void CombinedActivePanel::showHeader(int kind) {
  int days = kind == Merge::guildRanking ? Merge::GUILD_RANKING_DAYS : Merge::OFFER_DAYS;
  // The end is counted in whole days from combinedTime. Once it has passed, showTimeLeft gets 0 or
  // less and shows the text for an ended event.
  showTimeLeft(secondsUntil(globalData.combinedTime + days * SECONDS_PER_DAY), "CombinedActivePanel.text8");
}
