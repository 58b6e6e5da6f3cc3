#pragma once
// Events that are open at fixed times: a catalogue of all of them, and a list of those that are announced or running.
#include <string>
#include <vector>

#include "core/event.h"
#include "core/server_time.h"
#include "data/model/model.h"
#include "protocol/daily.h"

struct ActivityIconInfo : RefCounted {
  int id;
  std::string res;  // path of the icon
  int minLevel;
  WarTime::TimeType timeType = WarTime::announced;
  ServerTime timeBegin{}, timeEnd{};  // an announcement ends when the event begins

  ActivityIconInfo(int number, std::string picture, int level) : id(number), res(std::move(picture)), minLevel(level) {}
  bool canShow() const;
  int64_t secondsLeft() const;  // 0 or less if it is over
};

class ActivityIconList : public EventDispatcher {
 public:
  enum Id : int {
    DATI = 2,
    DATI2 = 3,
    TJHC = 7,
    TJHC2 = 12,
    YUANGU = 15,
    YUANGU2 = 16,
    TANBAO = 17,
    PVP11 = 18,
    HUDIE = 19,
    BANGZHAN = 20,
    TJHC3 = 21,
    STARCRAFT = 22,
    BANGZHANAPLLICANT = 23,
    CROSSBOSS = 24,
    PVP33 = 25,
    LINGSHI_1 = 27,
    LINGSHI_2 = 28,
  };

  std::vector<Ref<ActivityIconInfo>> infoList;  // announced or running events, the most recently added last
  bool showing = true;                          // false in most dungeons; while it is false, changes of the list dispatch no events

  ActivityIconList();
  Ref<ActivityIconInfo> getTemplate(int id) const;  // also finds events that are not in infoList; nullptr for an unknown id
  void add(const Ref<ActivityIconInfo>& icon);
  void remove(int id);
  void setShowing(bool shown);
  void clearAllData();

 private:
  std::vector<Ref<ActivityIconInfo>> catalogue_;
};

namespace models {
extern Model<ActivityIconList> activityIcons;
}
