#pragma once
// What a figure looks like and how it moves, apart from the node that draws it. Whoever changes it calls updateStyleBin() at
// the end; only then do the figures that show it load anew.
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/event.h"
#include "data/static/world/source_static_type.h"
#include "engine/base/ref.h"

struct CharacterAnimaInfo;

class CharacterInfo : public RefCounted, public EventDispatcher {
 public:
  // What a player wears: rows of the table that each belongs to.
  enum Style : int {
    cloth = 1,  // any value: the clothes of the career
    weapon = 2,
    rider = 3,
    wing = 4,
    god = 5,  // shown instead of the weapon
    sprite = 6,
    change = 7,  // drawn as this monster
    fashion = 8,
    fazhen = 11,
    longhun = 12,
    foot = 14,
  };
  struct Layer {
    std::string path, picture;
  };  // the sheet without ".png"; both "" if there is nothing to draw

  int career = 0;
  std::string picture;           // of all kinds but players
  bool isHorse = false;          // riding
  bool showDefaultCloth = true;  // false for a doll that shows a mount alone
  bool hideWing = false;
  bool isbuffChange = false;                         // a player drawn as a monster
  const CharacterAnimaInfo* defaultAnima = nullptr;  // instead of standing as its kind does

  explicit CharacterInfo(std::string_view sourceType = SourceStaticType::player) : sourceType_(sourceType) {}

  int getStyle(int slot) const;  // 0 = none
  void setStyleBin(int slot, int style) { styleList_[slot] = style; }
  void copyStyleBin(const CharacterInfo& other) { styleList_ = other.styleList_; }
  void clearStyleBin() { styleList_.clear(); }
  void updateStyleBin();            // raises playerInfo_style
  void forceChange(int monsterId);  // 0: as itself again

  std::string_view getSourceType() const { return sourceType_; }
  std::vector<Layer> getPaths() const;  // body, weapon, mount and wing of a player, the picture of others
  // A picture of an animation is called this and its number: "1_110800_6_" and "200.png".
  std::string getSourceTypeValue(std::string_view layerPicture, std::string_view action) const;
  const CharacterAnimaInfo& getDefaultAnima() const;
  int getRiderHeight() const;  // where the name stands
  int getSprite() const;       // number of its picture; -1 = none
  int getFazhenId() const { return getStyle(fazhen); }
  int getLongHunId() const { return getStyle(longhun); }
  int getFootId() const { return getStyle(foot); }
  std::string getDefaultClothPath() const;

 private:
  bool rides() const { return isHorse && getStyle(rider) > 0; }
  std::string bodyPicture() const;
  std::string weaponPicture() const;
  std::string riderPicture() const;
  std::string wingPicture() const;

  std::string_view sourceType_;
  std::map<int, int> styleList_;
};
