#pragma once
#include <string>
#include <vector>

#include "data/static/goods/base_goods_info.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// What a buff does to the figure that has it.
struct BuffStateTemplateInfo {
  enum Type : int { effectOnFigure = 1, scaleInPercent = 3 };
  enum State : int { cannotMove = 1, cannotAttack, cannotUseItems, cannotUseSkills, hidden, feared, invincible, translucent };

  int id = 0;
  Type type{};                  // what `effect` means
  std::vector<int64_t> states;  // values of State
  int effect = 0;               // 0 = none
  int priority = 0;             // if several buffs have an effect, only the one with the highest priority is shown

  void fields(auto& io) {
    io.int32(id).int32(type);
    column::numbers(io, states, ',');
    io.int32(effect).int32(priority);
  }
};

class BuffStateTemplateList : public TemplateList<BuffStateTemplateInfo, &BuffStateTemplateInfo::id> {};

struct BuffTemplateInfo : BaseGoodsInfo {  // picPath "0" shows no icon
  std::string name, descript;
  int valieTime = 0, valieTimeSpan = 0;  // unused, like limitTotalTime: the server tells when a buff ends
  int type = 0;
  int limitTotalTime = 0;
  std::vector<PropertyInfo> skillEffectList;
  int stateId = 0;

  void fields(auto& io) {
    io.int32(templateId).text(name).text(picPath).text(descript).int32(valieTime).int32(valieTimeSpan).int32(type).int32(limitTotalTime);
    column::properties(io, skillEffectList);
    io.int32(stateId);
  }
  void derive() { iconPath = picPath; }
  bool isHpBuff() const { return type == 2; }  // unused
  const BuffStateTemplateInfo* getBuffStateTemplate() const;
};

class BuffTemplateList : public TemplateList<BuffTemplateInfo, &BuffTemplateInfo::templateId> {};

namespace allTemplates {
extern Table<BuffTemplateList> buffTemplateList;
extern Table<BuffStateTemplateList> buffStateTemplateList;
}  // namespace allTemplates
