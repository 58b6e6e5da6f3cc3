#pragma once
// A figure as its record describes it, on the map or in a panel: body, weapon, mount and wings move in step. It loads its sheets
// when it is first seen and follows the record by itself; a new look appears when all of it is there.
//
//   auto doll = make<BaseCharacter>(player.characterInfo);
//   place.add(*doll);
//   doll->show(DirectType::bottom);
#include <functional>
#include <memory>
#include <vector>

#include "data/static/world/direct_type.h"
#include "engine/scene/sprite.h"

class CharacterInfo;
struct CharacterAnimaInfo;

class BaseCharacter : public Node {
 public:
  // Near: it only stands and faces the player, enlarged in a panel. Where the art has finer sheets for that, it takes them.
  enum Distance { Far, Near };
  explicit BaseCharacter(Ref<CharacterInfo> info, Distance distance = Far);
  ~BaseCharacter() override;
  void show(int direction);  // standing as its kind stands
  void updateDir(int direction);
  void doAnima(const CharacterAnimaInfo& anima, float pace = 1);  // from its first picture, at once; the same again goes on
  void offerAnima(const CharacterAnimaInfo& anima);               // likewise, if the one that runs gives way to it
  void setAnimaCompleteCallback(std::function<void()> complete) { complete_ = std::move(complete); }  // of one that does not repeat
  void setLookCallback(std::function<void()> looks) { looks_ = std::move(looks); }                    // a look has appeared
  void dispose() override;

 protected:
  void shown(bool onScene) override;

 private:
  struct Look;
  struct Layer {
    Ref<Sprite> sprite = make<Sprite>();
    std::vector<Ref<const Frame>> pictures;  // of the present animation and direction
  };

  void styleUpdateHandler();
  void startLoad();
  void arrived();
  void play(const CharacterAnimaInfo& anima);
  void findPictures();
  void setFrame();
  void tick(double seconds, int frames);

  Ref<CharacterInfo> characterInfo_;
  Distance distance_;
  std::unique_ptr<Look> look_, nextLook_;  // the second is on its way
  std::vector<Layer> layers_;
  const CharacterAnimaInfo* currentAnima_ = nullptr;
  bool resting_ = true;  // does what its kind does by itself
  int dir_ = DirectType::rightBottom;
  int index_ = 0;                // of the picture on show
  float framesLeft_, pace_ = 1;  // how long it stays; 2: half as long as the table says
  std::function<void()> complete_, looks_;
};
