#include "ui/kit/windows/stage_return_panel.h"

#include <algorithm>
#include <array>

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/split.h"
#include "core/texts.h"
#include "data/model/hero/character_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/activities/open_template.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/companions/companion_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "protocol/activities.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/figures/base_character.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace {

enum class Companion { Pet = 1, Rider, Wing, God, Sprite, Fazhen, Longhun };
constexpr int CELLS = 3;

// By kind. The award is the type of its rows among those of a new server.
struct Use {
  const char* title;
  int award;
  std::string_view noAlertKey;
};
constexpr std::array<Use, 8> USES = {{{},
                                      {"StageReturnPanel.text1", 3, NoAlertUtils::PET_STAGE},
                                      {"StageReturnPanel.text2", 4, NoAlertUtils::RIDER_STAGE},
                                      {"StageReturnPanel.text3", 5, NoAlertUtils::WING_STAGE},
                                      {"StageReturnPanel.text5", 7, NoAlertUtils::GOD_STAGE},
                                      {"StageReturnPanel.text4", 6, NoAlertUtils::SPRITE_STAGE},
                                      {"StageReturnPanel.text6", 29, NoAlertUtils::FAZHEN_STAGE},
                                      {"StageReturnPanel.text7", 28, NoAlertUtils::LONGHUN_STAGE}}};

const Use& useOf(int kind) { return USES[static_cast<size_t>(std::clamp(kind, 1, 7))]; }

template <class List>
std::string showPath(const List& table, int stage) {
  auto* row = table.getTemplate(stage);
  return row ? row->showPath : "";
}

}  // namespace

std::string_view StageReturnPanel::noAlertKey(int kind) { return useOf(kind).noAlertKey; }

StageReturnPanel::StageReturnPanel(int kind, int stage, Use use) : PopUp("xiaofeiReturns"), kind_(kind) {
  set("LabelBMFont_8508_Copy0", texts(useOf(kind).title));
  set("checkLabel", texts("StageReturnPanel.text10"));
  set("btnUp", texts("StageReturnPanel.text9"));
  set("btnGetBack", texts("StageReturnPanel.text11"));
  picture("background", paths::getUISource("outPic/xiaofeiReturn.png"));
  set("txtFromLabel", stageText(stage - 1));
  set("txtToLabel", stageText(stage));
  set("txtAwardLabel", texts("StageReturnPanel.text8", stageText(stage)));
  showCompanion(kind, stage);

  auto* award = allTemplates::openTemplateList->getStageInfo(useOf(kind).award, stage);
  for (int i = 0; award && i < CELLS && i < static_cast<int>(award->itemList.size()); ++i) {
    auto& item = award->itemList[static_cast<size_t>(i)];
    auto& cell = put<GoodsInfoGrid>("cell_bg" + std::to_string(i + 1));
    cell.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(numberAt(item, 0)));
    cell.setCount(numberAt(item, 1));
  }

  show("btnGetBack", use == CanGet);
  show("btnUp", use == Preview);
  show("btnClose", use == Preview);
  onTap(
      "btnUp", [this] { close(); }, Click::Silent);
  onTap(
      "btnClose", [this] { close(); }, Click::Silent);
  onTap(
      "btnGetBack",
      [this, id = award ? award->id : 0] {
        if (id) CommonMessageAdder::getOpenAward(id);
        close();
      },
      Click::Silent);
}

void StageReturnPanel::showCompanion(int kind, int stage) {
  switch (Companion{kind}) {
    case Companion::Pet: {
      auto look = make<CharacterInfo>(SourceStaticType::pet);
      look->picture = showPath(*allTemplates::petTemplateList, stage);
      return showFigure(look, 0);
    }
    case Companion::Rider: {
      auto look = make<CharacterInfo>();
      look->showDefaultCloth = false;
      look->isHorse = true;
      look->setStyleBin(CharacterInfo::rider, stage);
      look->defaultAnima = &AnimaInfoList::stand2;
      auto* row = allTemplates::riderTemplateList->getTemplate(stage);
      return showFigure(look, row ? 0.8f * static_cast<float>(row->yoffset) : 0);
    }
    case Companion::God: {  // one picture for each profession
      auto pictures = splitString(showPath(*allTemplates::godTemplateList, stage), ",");
      auto own = static_cast<size_t>(std::max(1, CareerType::getCareerNoSex(models::selfPlayerInfo->career)) - 1);
      return showEffect(own < pictures.size() ? pictures[own] : "");
    }
    case Companion::Wing: return showEffect(showPath(*allTemplates::wingTemplateList, stage));
    case Companion::Sprite: return showEffect(showPath(*allTemplates::spriteTemplateList, stage), 1.5f);
    case Companion::Fazhen: return showEffect(showPath(*allTemplates::fazhenTemplateList, stage));
    case Companion::Longhun: return showEffect(showPath(*allTemplates::longhunTemplateList, stage));
  }
}

void StageReturnPanel::showFigure(const Ref<CharacterInfo>& look, float raised) {
  auto figure = make<BaseCharacter>(look);
  figure->y(raised);
  figure->scale(1.5f);
  at<Widget>("companion").add(*figure);
  figure->show(DirectType::bottom);
}

void StageReturnPanel::showEffect(std::string_view id, float size) {
  auto effect = globalManager.effectCreator->create(static_cast<int>(toNumber(id).value_or(0)), Effect::AtEnd::Stay);
  if (!effect) return;
  effect->scale(size);
  at<Widget>("companion").add(*effect);
  effect->play();
}

void StageReturnPanel::close() {
  if (at<CheckBox>("checkBox").selected()) NoAlertUtils::setNotShow(noAlertKey(kind_));
  dispose();
}
