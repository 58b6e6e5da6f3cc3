#pragma once
// The data of all objects of one kind on the map, such as monsters, by id. Objects that still wait to be shown are included. When an object
// leaves the map, its data is disposed of, and SceneFigures then removes its view.
#include <algorithm>
#include <cmath>
#include <map>
#include <vector>

#include "core/events/scene.h"
#include "core/global_data.h"
#include "engine/base/find.h"
#include "engine/base/ref.h"
#include "world/objects/scene_obj_info.h"

inline float distance(Point a, Point b) { return std::hypot(b.x - a.x, b.y - a.y); }

// Range of map cells whose objects the server reports, both ends included.
struct BrostCells {
  int minX = 0, maxX = 0, minY = 0, maxY = 0;
  static int column(Point position) { return static_cast<int>(std::floor(position.x / GlobalData::BROST_WIDTH)); }
  static int row(Point position) { return static_cast<int>(std::floor(position.y / GlobalData::BROST_HEIGHT)); }
  bool contains(Point position) const {
    int x = column(position), y = row(position);
    return x >= minX && x <= maxX && y >= minY && y <= maxY;
  }
};

template <class Info, auto ADDED>
class SceneObjList : public EventDispatcher {
 public:
  using Records = std::map<int64_t, Ref<Info>>;
  const Records& records() const { return records_; }
  void removeOutside(const BrostCells& cells) {
    for (int64_t id : findOutside(cells)) remove(id);
  }

 protected:
  Ref<Info> find(int64_t id) const { return valueAt(records_, id); }
  void store(const Ref<Info>& info) { records_[info->getObjId()] = info; }
  void storeWaiting(const Ref<Info>& info) {
    store(info);
    addToWaitList(info);
  }
  void addToWaitList(const Ref<Info>& info) { waitList_.push_back(info); }
  void show(const Ref<Info>& info) { dispatch(ADDED, info); }

  // Shows the first waiting object that meets the condition.
  template <class Condition>
  void showNextIf(Condition mayShow) {
    if (auto next = takeWaiting(mayShow)) show(next);
  }
  void showNext() {
    showNextIf([](auto&) { return true; });
  }
  template <class Condition>
  Ref<Info> takeWaiting(Condition mayShow) {
    auto next = std::ranges::find_if(waitList_, [&](const Ref<Info>& info) { return mayShow(*info); });
    if (next == waitList_.end()) return {};
    Ref<Info> info = *next;
    waitList_.erase(next);
    return info;
  }

  void remove(int64_t id) {
    if (auto info = detach(id)) info->dispose();
  }
  Ref<Info> detach(int64_t id) {  // removes the object from the list without disposing of its data
    Ref<Info> info = find(id);
    if (!info) return {};
    std::erase(waitList_, info);
    records_.erase(id);
    return info;
  }

  template <class Condition>
  Ref<Info> findNearest(Point position, Condition isWanted) const {
    Ref<Info> nearest;
    for (auto& [id, info] : records_) {
      if (!isWanted(*info)) continue;
      if (!nearest || distance(position, info->getPosition()) < distance(position, nearest->getPosition())) nearest = info;
    }
    return nearest;
  }

  std::vector<int64_t> findOutside(const BrostCells& cells) const {
    std::vector<int64_t> ids;
    for (auto& [id, info] : records_)
      if (!cells.contains(info->getPosition())) ids.push_back(id);
    return ids;
  }

  void disposeAll() {
    waitList_.clear();
    auto records = std::exchange(records_, {});
    for (auto& [id, info] : records) info->dispose();
  }

 private:
  Records records_;
  std::vector<Ref<Info>> waitList_;  // in order of arrival
};
