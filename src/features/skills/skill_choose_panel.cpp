#include "features/skills/skill_choose_panel.h"

#include "data/model/hero/skill_item_list.h"
#include "data/static/hero/skill_template.h"
#include "engine/scene/scroll.h"
#include "features/skills/skill_item_grid.h"
#include "ui/kit/text/captions.h"

SkillChoosePanel::SkillChoosePanel(const std::function<void(int)>& picked) : PopUp("SkillChoosePanel") {
  constexpr Size STEP{280, 100};
  setCaptions(*this, {{"label1", "SkillChoosePanel.text1"}, {"titleLabel", "SkillChoosePanel.text2"}});
  auto skills = models::skillList->getAllCanUseSkill();
  auto& view = at<ScrollView>("ScrollView");
  view.innerSize(view.size().w, STEP.h * static_cast<float>((skills.size() + 1) / 2));
  for (size_t i = 0; i < skills.size(); ++i) {
    auto cell = make<SkillItemGrid>();
    cell->setSkillTemplate(skills[i]);
    cell->hideUpIcon();
    cell->position(STEP.w * static_cast<float>(i % 2), view.inner().size().h - STEP.h * static_cast<float>(i / 2 + 1));
    cell->onTap("card", [this, picked, id = skills[i]->templateId] {
      picked(id);
      dispose();
    });
    view.add(*cell);
  }
}
