/*
 * Builds a pop-up about one companion stage: the figure at that stage, the step from the stage
 * before, and the items of the award. The constructor fills in the content once and passes the
 * award's id to addButtons, which sets up claiming for CanGet and plain closing for Preview. Every
 * button ends in close, where the checkbox can silence later pop-ups for this kind.
 */
#include "features/companions/stage_return_panel.h"

#include <algorithm>
#include <array>

#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/activities/open_template.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/find.h"
#include "protocol/activities.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/companions/companion_figure.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace {

constexpr int CELL_COUNT = 3;
constexpr float FIGURE_SIZE = 0.85f;

// Row 0 of the table below is blank, so that a kind, counted from 1, can serve as the index.
struct CompanionReward {
  const char* titleKey;
  std::string_view noAlertKey;
};
// Indexed by the companion's kind.
constexpr std::array<CompanionReward, 8> COMPANION_REWARDS = {{{},
                                                               {"StageReturnPanel.text1", NoAlertUtils::PET_STAGE},
                                                               {"StageReturnPanel.text2", NoAlertUtils::RIDER_STAGE},
                                                               {"StageReturnPanel.text3", NoAlertUtils::WING_STAGE},
                                                               {"StageReturnPanel.text5", NoAlertUtils::GOD_STAGE},
                                                               {"StageReturnPanel.text4", NoAlertUtils::SPRITE_STAGE},
                                                               {"StageReturnPanel.text6", NoAlertUtils::FAZHEN_STAGE},
                                                               {"StageReturnPanel.text7", NoAlertUtils::LONGHUN_STAGE}}};

const CompanionReward& companionReward(CompanionKind::Kind kind) { return COMPANION_REWARDS[companionFacts(kind).kind]; }

}  // namespace

// Static, so that a caller can test the key before it opens the pop-up. The key depends on the
// kind alone, so silencing it covers all stages of that companion.
std::string_view StageReturnPanel::noAlertKey(CompanionKind::Kind kind) { return companionReward(kind).noAlertKey; }

StageReturnPanel::StageReturnPanel(CompanionKind::Kind kind, int stage, Use use) : PopUp("xiaofeiReturns"), kind_(kind) {
  set("LabelBMFont_8508_Copy0", texts(companionReward(kind).titleKey));
  set("checkLabel", texts(Word::notAgainToday));
  set("btnUp", texts("StageReturnPanel.text9"));
  set("btnGetBack", texts("StageReturnPanel.text11"));
  showArt("background", "outPic/xiaofeiReturn.png");
  for (auto* label : {"txtTarget", "txtTo", "txtAward"}) showStage(label, stage);
  // At stage 1 this passes 0, and showStage hides the label and picture of the starting stage.
  showStage("txtFrom", stage - 1);
  put<CompanionFigure>("companion", kind, stage, selfInfo().career).scale(FIGURE_SIZE);

  // The lookup also takes the server's calendar into account and may yield null; then the cells
  // get no items and addButtons receives the id 0.
  auto* award = allTemplates::openTemplateList->getStageInfo(companionFacts(kind).stageAwardType, stage, serverCalendar());
  if (award)
    for (auto [number, item] : numbered(award->itemList)) {
      // Fills at most three cells; further items of the award are not shown.
      if (number > CELL_COUNT) break;
      auto& cell = put<GoodsInfoGrid>(formatText("cell_bg%s", number));
      cell.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(item.templateId));
      cell.setCount(item.count);
    }
  addButtons(use, award ? award->id : 0);
}

void StageReturnPanel::addButtons(Use use, int awardId) {
  show("btnGetBack", use == CanGet);
  show("btnUp", use == Preview);
  show("btnClose", use == Preview);
  if (use == CanGet) {
    onClose(
        "btnGetBack",
        [this, awardId] {
          // 0 means that no award was found, so the pop-up closes without a request.
          if (awardId) CommonMessageAdder::getOpenAward(awardId);
          close();
        },
        Click::Silent);
  } else {
    onTap("btnUp", [this] { close(); }, Click::Silent);
    onClose("btnClose", [this] { close(); }, Click::Silent);
  }
}

// `label` is the common start of two widget names: "txtTo" controls txtToLabel and txtToImg.
// Stages below 1 hide both and return before a grade or star is computed for them.
void StageReturnPanel::showStage(const std::string& label, int stage) {
  show(label + "Label", stage > 0);
  show(label + "Img", stage > 0);
  if (stage < 1) return;
  set(label + "Label", numeral(CompanionStage::grade(stage)), texts(Word::stage));
  showFrame(label + "Img", formatText("number/ui_num%s.png", CompanionStage::star(stage)));
}

void StageReturnPanel::close() {
  // The checkbox belongs to the panel, so it is read before dispose.
  if (at<CheckBox>("checkBox").selected()) NoAlertUtils::setNotShow(noAlertKey(kind_));
  dispose();
}
