#pragma once
// The reports of the own player to the game masters, as the customer service tells them.
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "data/model/model.h"

class Json;

struct GmInfoItemInfo {
  int64_t sysid = 0, pb_status = 0, pb_isopen = 0, pb_dbid = 0, pb_award = 0;
  std::string pb_title, pb_addtime, pb_addtimeformat, pb_statustr, pb_dbname, pb_content, pb_answser;  // named by the service
  void initData(const Json& question);
};

class GmInfo {
 public:
  std::optional<std::string> sinfo;  // proves the login to the service: never logged, never stored
  int64_t loginSuccess = 0;
  std::vector<std::string> titleList;                   // kinds of questions
  std::vector<int64_t> idList;                          // and their ids, in the same order
  std::map<int, std::vector<GmInfoItemInfo>> infoList;  // questions asked so far, by page
  std::string name, phone, qq;                          // how to reach the player
  std::map<std::string, std::string> drafts;            // typed and not taken yet, by the name of the input
  std::string reported;                                 // the last report that was sent

  void setTypeList(const Json& data);
  int setInfoList(const Json& entries, int page);  // how many there are
  void clearInfo() { infoList.clear(); }
  void clearAllData();  // what the player has typed stays
};

namespace models {
extern Model<GmInfo> gmInfo;
}
