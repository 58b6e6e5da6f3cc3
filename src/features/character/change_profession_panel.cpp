#include "features/character/change_profession_panel.h"

#include "core/events/modules.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/marry_info.h"
#include "data/static/goods/category_type.h"
#include "protocol/hero.h"
#include "ui/kit/text/captions.h"

static int64_t careerCards() { return models::goodsInfoList->getGoodsCount(CategoryType::CHANGE_CAREER_CARD); }

// The text key of the reason why the player cannot change to this career; nullptr if the player can.
static const char* objectionToCareer(int career) {
  using namespace CareerType;
  if (careerCards() == 0) return "ChangeProfessionPanel.text11";
  if (getCareer(selfInfo().career) == career) return "ChangeProfessionPanel.text12";
  if (models::marryInfo->isMarried() && getSexByCareer(career) != getSexByCareer(selfInfo().career)) return "ChangeProfessionPanel.text13";
  return nullptr;
}

ChangeProfessionPanel::ChangeProfessionPanel() : PopUp("changeProfession") {
  setCaptions(*this, {{"getBtn", "ChangeProfessionPanel.text8"}, {"okBtn", "ChangeProfessionPanel.text9"}});
  set("label5", texts("ChangeProfessionPanel.text10", careerCards()));
  for (int career = CareerType::career1; career <= CareerType::career6; ++career) {
    frame(filled("career%s", career), CareerType::getHeadPath(career));
    onTap(filled("career%s", career), [this, career] { setCareer(career); });
  }
  onTap("okBtn", [this] { change(); });
  onTap("getBtn", [this] {
    dispose();
    modules().open(ModuleType::shop, CategoryType::CHANGE_CAREER_CARD);
  });
  setCareer(selectCareer_);
}

// Uses the texts of the screen for creating heroes: four for each career.
void ChangeProfessionPanel::setCareer(int career) {
  auto words = [](int ofCareer, int line) { return texts(filled("StartCreateRoleView.text%s", 4 * ofCareer + line)); };
  selectCareer_ = career;
  at<Widget>("select_Light").position(at<Widget>(filled("career%s", career)).position());
  set("Label1", words(career, 0));
  set("Label2", words(CareerType::getCareerNoSex(career), 1));
  set("Label3", words(career, 2));
  set("Label4", words(career, 3));
  set("Label6", texts(filled("ChangeProfessionPanel.text%s", career)));
}

void ChangeProfessionPanel::change() {
  if (auto* objection = objectionToCareer(selectCareer_)) return notice().tip(texts(objection));
  SceneMessageSender::sendChangeProfession(selectCareer_);
  dispose();
}
