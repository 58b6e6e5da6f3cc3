#pragma once
// The local player's reports to the game masters, and the answers of the customer service.
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "data/model/model.h"

class Json;

// A question of the player. The fields have the names that the customer service gives them.
struct GmInfoItemInfo {
  int64_t sysid = 0, pb_status = 0, pb_isopen = 0, pb_dbid = 0, pb_award = 0;
  std::string pb_title, pb_addtime, pb_addtimeformat, pb_statustr, pb_dbname, pb_content, pb_answser;
  void initData(const Json& question);
};

class GmInfo {
 public:
  std::optional<std::string> sinfo;  // token that identifies the player to the service; must never be logged or stored
  int64_t loginSuccess = 0;
  std::vector<std::string> titleList;                   // kinds of questions
  std::vector<int64_t> idList;                          // ids of the kinds in titleList, in the same order
  std::map<int, std::vector<GmInfoItemInfo>> infoList;  // questions asked so far, by page number
  std::map<std::string, std::string> drafts;            // texts not submitted yet, by the name of the input field
  std::string reported;                                 // text of the latest report that was sent

  void setTypeList(const Json& data);
  int setInfoList(const Json& entries, int page);  // returns the number of entries
  void clearInfo() { infoList.clear(); }
  void clearAllData();  // keeps what the player has typed
};

namespace models {
extern Model<GmInfo> gmInfo;
}
