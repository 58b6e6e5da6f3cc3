#pragma once
// The data of all objects of one kind on the map, such as monsters, by id. Objects that still wait to be shown are included. When an object
// leaves the map, its data is disposed of, and SceneFigures then removes its view.
#include <algorithm>
#include <cmath>
#include <map>
#include <vector>

#include "core/events/scene.h"
#include "core/global_data.h"
#include "engine/base/ref.h"
#include "world/objects/scene_obj_info.h"

inline float distance(Point a, Point b) { return std::hypot(b.x - a.x, b.y - a.y); }

// Range of map cells whose objects the server reports, both ends included.
struct BrostCells {
  int minX = 0, maxX = 0, minY = 0, maxY = 0;
  static int column(Point place) { return static_cast<int>(std::floor(place.x / GlobalData::BROST_WIDTH)); }
  static int row(Point place) { return static_cast<int>(std::floor(place.y / GlobalData::BROST_HEIGHT)); }
  bool holds(Point place) const {
    int x = column(place), y = row(place);
    return x >= minX && x <= maxX && y >= minY && y <= maxY;
  }
};

template <class Info, auto ADDED>
class SceneObjList : public EventDispatcher {
 public:
  using Records = std::map<int64_t, Ref<Info>>;
  const Records& records() const { return records_; }

 protected:
  Ref<Info> find(int64_t id) const {
    auto found = records_.find(id);
    return found == records_.end() ? nullptr : found->second;
  }
  void keep(const Ref<Info>& info) { records_[info->getObjId()] = info; }
  void keepWaiting(const Ref<Info>& info) {
    keep(info);
    wait(info);
  }
  void wait(const Ref<Info>& info) { waitList_.push_back(info); }
  void show(const Ref<Info>& info) { dispatch(ADDED, info); }

  // On every `pause`th call, returns the first waiting object that may be shown; otherwise nullptr.
  template <class May>
  Ref<Info> showNext(int pause, May may) {
    return isDue(pause) ? takeWaiting(may) : Ref<Info>();
  }
  bool isDue(int pause) {
    if (++frameCount_ < pause) return false;
    frameCount_ = 0;
    return true;
  }
  template <class May>
  Ref<Info> takeWaiting(May may) {
    auto next = std::ranges::find_if(waitList_, [&](const Ref<Info>& info) { return may(*info); });
    if (next == waitList_.end()) return {};
    Ref<Info> info = *next;
    waitList_.erase(next);
    return info;
  }

  void remove(int64_t id) {
    if (auto info = take(id)) info->dispose();
  }
  Ref<Info> take(int64_t id) {  // removes the object from the list without disposing of its data
    Ref<Info> info = find(id);
    if (!info) return {};
    std::erase(waitList_, info);
    records_.erase(id);
    return info;
  }

  template <class May>
  Ref<Info> nearest(Point place, May may) const {
    Ref<Info> best;
    for (auto& [id, info] : records_)
      if (may(*info) && (!best || distance(place, info->getPosition()) < distance(place, best->getPosition()))) best = info;
    return best;
  }

  std::vector<int64_t> outside(const BrostCells& cells) const {
    std::vector<int64_t> ids;
    for (auto& [id, info] : records_)
      if (!cells.holds(info->getPosition())) ids.push_back(id);
    return ids;
  }

  void disposeAll() {
    waitList_.clear();
    for (auto& [id, info] : std::exchange(records_, {})) info->dispose();
  }

 private:
  Records records_;
  std::vector<Ref<Info>> waitList_;  // in order of arrival
  int frameCount_ = 0;
};
