/*
 * Creates carts and decides when they appear. A cart carries its owner's id, by which addCar finds
 * the one to replace; the local player's cart is then shown directly, while others wait for
 * showNext.
 */
#include "world/objects/scene_car_list.h"

#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/monster_template.h"

// Keeps a reference to the row, which must therefore outlive the cart.
SceneCarInfo::SceneCarInfo(SceneWalkableInfo& owner, const MonsterTemplateInfo& row)
    : SceneWalkableInfo(SceneObjType::car),
      characterInfo(make<CharacterInfo>(SourceStaticType::pet)),
      template_(row),
      followBehavior_(*this, FollowBehavior::PET, owner) {
  setObjId(owner.getObjId());
  characterInfo->picture = row.picPath;
}

std::string SceneCarInfo::getName() const { return template_.name; }

SceneCarList::SceneCarList() {
  constexpr int FRAMES_PER_CART = 7;
  ticks().callEvery(FRAMES_PER_CART, &SceneCarList::showNext, this);
}

void SceneCarList::addCar(const Ref<SceneCarInfo>& car) {
  remove(car->getObjId());
  if (!isSelf(car->getObjId())) return storeWaiting(car);
  store(car);
  show(car);
}
