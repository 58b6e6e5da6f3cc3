/*
 * Fills a pop-up with a companion, the stage in question and the items awarded for it. The kind
 * selects the title and the no-alert key from one table, and the type of award to look up.
 * Depending on the Use, the constructor wires either the button that requests the award or two
 * buttons that merely close. All three end in close(), which saves the checkbox first; a direct
 * dispose(), as on a reconnect, does not save it.
 */
#include "ui/kit/windows/stage_return_panel.h"

#include <algorithm>
#include <array>

#include "core/paths.h"
#include "core/split.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/activities/open_template.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/goods/goods_template.h"
#include "protocol/activities.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/shared/companion_figure.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace {

constexpr int CELL_COUNT = 3;
constexpr int STAGES_PER_GRADE = 3;
constexpr float FIGURE_SIZE = 0.85f;

// Entry 0 of the table is an empty filler, so that a kind can serve as the index. The text keys do
// not follow the kinds: kind 4 has text5, and kind 5 has text4.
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

// Kinds out of range are clamped, so 0 gives the entry of 1, and 9 that of 7. The filler is never
// returned.
const CompanionReward& companionReward(int kind) { return COMPANION_REWARDS[static_cast<size_t>(std::clamp(kind, 1, 7))]; }

}  // namespace

// Static, so that a caller can check the key before creating a panel. close() stores the choice
// under the same key.
std::string_view StageReturnPanel::noAlertKey(int kind) { return companionReward(kind).noAlertKey; }

StageReturnPanel::StageReturnPanel(int kind, int stage, Use use) : PopUp("xiaofeiReturns"), kind_(kind) {
  set("LabelBMFont_8508_Copy0", texts(companionReward(kind).titleKey));
  set("checkLabel", texts("StageReturnPanel.text10"));
  set("btnUp", texts("StageReturnPanel.text9"));
  set("btnGetBack", texts("StageReturnPanel.text11"));
  showPicture("background", paths::getUISource("outPic/xiaofeiReturn.png"));
  for (auto* label : {"txtTarget", "txtTo", "txtAward"}) showStage(label, stage);
  // For stage 1 this passes 0, and showStage() hides the label and the picture.
  showStage("txtFrom", stage - 1);
  put<CompanionFigure>("companion", kind, stage, selfInfo().career).scale(FIGURE_SIZE);

  // May be null. Then the cells stay unfilled, and the id captured below is 0, so that the button
  // closes the panel without sending a request.
  auto* award = allTemplates::openTemplateList->getStageInfo(companionFacts(kind).stageAwardType, stage);
  // Items beyond the third are not shown; with fewer items, the remaining cells are not filled.
  for (int i = 0; award && i < CELL_COUNT && i < static_cast<int>(award->itemList.size()); ++i) {
    auto& item = award->itemList[static_cast<size_t>(i)];
    auto& cell = put<GoodsInfoGrid>("cell_bg" + std::to_string(i + 1));
    cell.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(numberAt(item, 0)));
    cell.setCount(numberAt(item, 1));
  }

  show("btnGetBack", use == CanGet);
  show("btnUp", use == Preview);
  show("btnClose", use == Preview);
  if (use == CanGet) {
    onClose(
        "btnGetBack",
        [this, id = award ? award->id : 0] {
          if (id) CommonMessageAdder::getOpenAward(id);
          close();
        },
        Click::Silent);
  } else {
    onTap("btnUp", [this] { close(); }, Click::Silent);
    onClose("btnClose", [this] { close(); }, Click::Silent);
  }
}

void StageReturnPanel::showStage(const std::string& label, int stage) {
  show(label + "Label", stage > 0);
  show(label + "Img", stage > 0);
  // Stages count from 1, so 1 is subtracted before dividing. Stage 7 gives 6 / 3 + 1 = grade 3 and
  // 6 % 3 + 1 = step 1, while stage 3 is still grade 1, step 3.
  if (stage < 1) return;
  set(label + "Label", numeral((stage - 1) / STAGES_PER_GRADE + 1), texts("common.btnlabel45"));
  showFrame(label + "Img", formatText("number/ui_num%s.png", (stage - 1) % STAGES_PER_GRADE + 1));
}

void StageReturnPanel::close() {
  // Saved without a price. The pay type is part of the storage key, so getIsShow() has to be
  // called without a price as well.
  if (at<CheckBox>("checkBox").selected()) NoAlertUtils::setNotShow(noAlertKey(kind_));
  dispose();
}
