/*
 * Lets the player look through six careers and request a change to one of them. Every tap on a
 * career goes to setCareer, which stores the choice in selectCareer_ and shows its texts. The OK
 * button checks that choice with findCareerObstacle before anything is sent. The panel closes
 * without waiting for the answer, which is handled where the character messages are registered.
 */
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

// Returns a text key; nullptr if the player can change to this career.
static const char* findCareerObstacle(Career career) {
  using namespace CareerType;
  // The order decides which reason the player sees: a missing card comes before an unsuitable
  // career. A married hero may only change to a career of the same sex.
  if (careerCards() == 0) return "ChangeProfessionPanel.text11";
  if (baseCareer() == getCareer(career)) return "ChangeProfessionPanel.text12";
  if (models::marryInfo->isMarried() && getSexByCareer(career) != getSexByCareer(selfInfo().career)) return "ChangeProfessionPanel.text13";
  return nullptr;
}

ChangeProfessionPanel::ChangeProfessionPanel() : PopUp("changeProfession") {
  setCaptions(*this, {{"getBtn", "ChangeProfessionPanel.text8"}, {"okBtn", "ChangeProfessionPanel.text9"}});
  set("label5", texts("ChangeProfessionPanel.text10", careerCards()));
  showArt("ImageView_855790", "outPic/careerIcon.png");
  for (int career = CareerType::career1; career <= CareerType::career6; ++career) {
    showFrame(formatText("career%s", career), CareerType::getHeadPath(career));
    // The career is captured by value, because the loop variable is gone by the time of the tap.
    onTap(formatText("career%s", career), [this, career] { setCareer(Career{career}); });
  }
  onTap("okBtn", [this] { changeCareer(); });
  onTap("getBtn", [this] {
    // The panel is closed first, and nothing of it is used afterwards.
    dispose();
    modules().open(ModuleType::shop, ShopPage::ofItem(CategoryType::CHANGE_CAREER_CARD));
  });
  // Shows the default choice, so that the texts are filled before the first tap and the OK button
  // has a career to send.
  setCareer(selectCareer_);
}

void ChangeProfessionPanel::setCareer(Career career) {
  using namespace CareerType;
  selectCareer_ = career;
  // The light is a single widget that is moved onto the chosen picture, so there is no earlier
  // mark to remove.
  at<Widget>("select_Light").position(at<Widget>(formatText("career%s", career)).position());
  set("Label1", getCareerText(career, titleLine));
  set("Label2", getCareerText(Career{getCareerNoSex(career)}, weaponLine));
  set("Label3", getCareerText(career, storyLine));
  set("Label4", getCareerText(career, skillsLine));
  set("Label6", texts(formatText("ChangeProfessionPanel.text%s", career)));
}

void ChangeProfessionPanel::changeCareer() {
  if (auto* obstacleKey = findCareerObstacle(selectCareer_)) return notice().showTip(texts(obstacleKey));
  SceneMessageSender::sendChangeProfession(selectCareer_);
  dispose();
}
