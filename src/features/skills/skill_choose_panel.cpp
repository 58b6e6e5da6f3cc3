/*
 * Shows the usable skills in two columns, hands the id of the tapped one to the callback and
 * closes.
 */
#include "features/skills/skill_choose_panel.h"

#include "data/model/hero/skill_item_list.h"
#include "data/static/hero/skill_template.h"
#include "engine/base/divide.h"
#include "engine/scene/scroll.h"
#include "features/skills/skill_item_grid.h"
#include "ui/kit/text/captions.h"

SkillChoosePanel::SkillChoosePanel(const std::function<void(int)>& onPicked) : PopUp("SkillChoosePanel") {
  constexpr Size CELL_SIZE{280, 100};
  setCaptions(*this, {{"label1", "SkillChoosePanel.text1"}, {"titleLabel", "SkillChoosePanel.text2"}});
  auto skills = models::skillList->getAllCanUseSkill();
  auto& view = at<ScrollView>("ScrollView");
  // Five skills need three rows, so the content is 300 high. Heights count from the bottom: the
  // skill with i = 3 goes to x 280, y 100, in the second row from the top.
  view.innerSize(view.size().w, CELL_SIZE.h * static_cast<float>(divideUp(skills.size(), 2)));
  for (size_t i = 0; i < skills.size(); ++i) {
    auto cell = make<SkillItemGrid>();
    cell->setSkillTemplate(skills[i]);
    cell->hideUpIcon();
    cell->position(CELL_SIZE.w * static_cast<float>(i % 2), view.inner().size().h - CELL_SIZE.h * static_cast<float>(i / 2 + 1));
    cell->onTap("card", [this, onPicked, id = skills[i]->templateId] {
      onPicked(id);
      dispose();
    });
    view.add(*cell);
  }
}
