#pragma once
// Tooltips for a skill or a piece of equipment of the child, a companion of the hero. The caller supplies all the data:
//
//   globalManager.tipsManager->open<ChildSkillTipPanel>(skill, grade, level, properties);
#include "data/model/goods/goods_info.h"
#include "data/static/hero/property_info.h"
#include "ui/tips/base_tip.h"

struct SkillTemplateInfo;

std::string childGradeName(int grade);  // for the grades of the child and of its skills

class ChildSkillTipPanel : public BaseTip {
 public:
  ChildSkillTipPanel(const SkillTemplateInfo& skill, int grade, int level, const std::vector<PropertyInfo>& properties);  // grade 1 to 5
};

class ChildEquipTipPanel : public BaseTip {
 public:
  struct Shape {
    int sharp = 0;  // 1 round, 2 square, 3 triangle, 4 diamond
    int stage = 0;
  };
  struct Stone {
    Shape shape;
    int strengthLevel = 0;
    PropertyInfo bonus;
  };
  struct Facts {
    Ref<GoodsInfo> piece;
    int64_t fight = 0;
    std::vector<PropertyInfo> properties;
    std::vector<Stone> stones;
    std::vector<Shape> suitShapes;  // shapes that its stones must have for the set bonus
    std::vector<PropertyInfo> suit;
    bool suitActive = false;
  };
  explicit ChildEquipTipPanel(const Facts& facts);

 private:
  void addStones(const std::vector<Stone>& stones);
  void addSuit(const Facts& facts);
  Ref<View> makeButtons();
};
