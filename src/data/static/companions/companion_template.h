#pragma once
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "data/static/world/default_figure.h"

// A stage of a companion, which is a mount, pet, god weapon, wing, fairy, magic circle or dragon soul. Some companions are shown as
// figures, others as effects.
struct CompanionTemplateInfo {
  int templateId = 0;  // number of the stage
  int rate = 0;
  int needItemCount = 0;                                    // number of items that one attempt to advance costs
  int maxQianNeng = 0, maxChengZhang = 0, maxFeiSheng = 0;  // maximum number of pills of each kind
  int maxWishTop = 0;                                       // wish points at which advancing is certain to succeed
  std::string name;
  std::vector<PropertyInfo> baseAttrs;
  std::string picPath;  // picture on the map
  int quality = 0;
  std::string showPath;  // picture in panels
  std::string defaultFigure;

  void fields(auto& io) {
    needs(io);
    looks(io);
    io.byte(quality).text(showPath).text(defaultFigure);
  }

 protected:
  void needs(auto& io) { io.int32(templateId).int16(rate).byte(needItemCount).int16(maxQianNeng).int16(maxChengZhang).int16(maxFeiSheng); }
  void looks(auto& io) {
    io.int32(maxWishTop).text(name);
    column::properties(io, baseAttrs);
    io.text(picPath);
  }
};

struct RiderTemplateInfo : CompanionTemplateInfo {
  int picWidth = 0, picHeight = 0;
  int yoffset = 0;  // how far the mount lifts its rider, in pixels

  void fields(auto& io) {
    needs(io);
    looks(io);
    io.int16(picWidth).int16(picHeight).byte(quality).text(showPath).int16(yoffset).text(defaultFigure);
  }
};

struct PetTemplateInfo : CompanionTemplateInfo {
  static constexpr int BOY_ID = 151, GIRL_ID = 152;  // the figures of child companions
  enum : int { boy = 1, girl = 2 };
  int skillId = 0;  // skill that the pet learns at this stage
  int offsetX = 0, offsetY = 0;
  float scale = 1;
  int picWidth = 0, picHeight = 0;

  void fields(auto& io) {
    needs(io);
    io.int32(skillId);
    looks(io);
    io.int16(offsetX).int16(offsetY);
    column::scaled(io, scale, 100);
    io.int16(picWidth).int16(picHeight).byte(quality).text(showPath).text(defaultFigure);
  }
};

template <class Row>
class CompanionList : public TemplateList<Row, &Row::templateId> {
 public:
  const Row* getFigure(int64_t id) const {  // row whose pictures are shown: a substitute while picture packs are missing
    const Row* row = this->getTemplate(id);
    return row ? &shownFigure(*row, *this) : nullptr;
  }
};
class RiderTemplateList : public CompanionList<RiderTemplateInfo> {};
class PetTemplateList : public CompanionList<PetTemplateInfo> {};
class GodTemplateList : public CompanionList<CompanionTemplateInfo> {};
class WingTemplateList : public CompanionList<CompanionTemplateInfo> {};
class SpriteTemplateList : public CompanionList<CompanionTemplateInfo> {};
class LonghunTemplateList : public CompanionList<CompanionTemplateInfo> {};
class FazhenTemplateList : public CompanionList<CompanionTemplateInfo> {};

struct PetExpTemplateInfo {  // properties that a pet gains from the player's level
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int templateId = 0;
  std::vector<PropertyInfo> baseAttrs;
  void fields(auto& io) {
    io.int32(templateId);
    column::properties(io, baseAttrs);
  }
};
class PetExpTemplateList : public TemplateList<PetExpTemplateInfo, &PetExpTemplateInfo::templateId> {};

struct GodTalentTemplateInfo {  // one of the daily random draws that raise the god weapon's attributes
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int time = 0;  // number of the draw on a day, counted from 1
  int cost = 0;  // gold
  std::vector<PropertyInfo> attrList;
  void fields(auto& io) {
    io.int16(time).int16(cost);
    column::properties(io, attrList);
  }
};
class GodTalentTemplateList : public TemplateList<GodTalentTemplateInfo, &GodTalentTemplateInfo::time> {
 public:
  int drawsPerDay() const { return static_cast<int>(getTemplates().size()); }
  // The last row if there are no more draws today.
  const GodTalentTemplateInfo* nextDrawAfter(int made) const { return getTemplate(made < drawsPerDay() ? made + 1 : drawsPerDay()); }
};

namespace allTemplates {
extern Table<PetExpTemplateList> petExpTemplateList;
extern Table<GodTalentTemplateList> godTalentTemplateList;
extern Table<PetTemplateList> petTemplateList;
extern Table<RiderTemplateList> riderTemplateList;
extern Table<GodTemplateList> godTemplateList;
extern Table<WingTemplateList> wingTemplateList;
extern Table<SpriteTemplateList> spriteTemplateList;
extern Table<LonghunTemplateList> longhunTemplateList;
extern Table<FazhenTemplateList> fazhenTemplateList;
}  // namespace allTemplates
