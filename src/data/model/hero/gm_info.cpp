/*
 * Turns the JSON answers of the customer service into lists of question kinds and of questions. An
 * index into titleList is also valid in idList, so both must keep the same length. Questions are
 * stored by page, and loading one page leaves the others alone.
 */
#include "data/model/hero/gm_info.h"

#include <algorithm>

#include "engine/base/json.h"

Model<GmInfo> models::gmInfo;

void GmInfoItemInfo::initData(const Json& question) {
  auto number = [&](const char* key, int64_t& field) { field = question[key].asInt(); };
  auto text = [&](const char* key, std::string& field) { field = question[key].asText(); };
  number("sysid", sysid);
  number("pb_status", pb_status);
  number("pb_isopen", pb_isopen);
  number("pb_dbid", pb_dbid);
  number("pb_award", pb_award);
  text("pb_title", pb_title);
  text("pb_addtime", pb_addtime);
  text("pb_addtimeformat", pb_addtimeformat);
  text("pb_statustr", pb_statustr);
  text("pb_dbname", pb_dbname);
  text("pb_content", pb_content);
  text("pb_answser", pb_answser);
}

void GmInfo::setTypeList(const Json& data) {
  // If two kinds arrive after three, entries 0 and 1 are overwritten and entry 2 stays.
  Json types = data["type"];
  size_t count = static_cast<size_t>(types.count());
  titleList.resize(std::max(titleList.size(), count));  // if the new list is shorter, the rest of the old question types is kept
  idList.resize(titleList.size());
  for (int i = 0; i < types.count(); ++i) {
    titleList[i] = types[i]["pt_name"].asText();
    idList[i] = types[i]["sysid"].asInt();
  }
}

int GmInfo::setInfoList(const Json& entries, int page) {
  // The page is created on first use. Clearing it makes a repeated load replace the questions
  // instead of appending them.
  auto& questions = infoList[page];
  questions.clear();
  for (int i = 0; i < entries.count(); ++i) questions.emplace_back().initData(entries[i]);
  return entries.count();
}

void GmInfo::clearAllData() {
  sinfo.reset();
  loginSuccess = 0;
  titleList.clear();
  idList.clear();
  infoList.clear();
}
