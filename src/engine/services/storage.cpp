#include <cstdio>

#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/services/files.h"
#include "engine/services/services.h"

Storage& storage() {
  static Storage storage;
  return storage;
}

Json Storage::value(std::string_view key) const {
  auto found = values_.find(key);
  return found == values_.end() ? Json() : found->second;
}

void Storage::set(std::string_view key, Json value) {
  values_.insert_or_assign(std::string(key), std::move(value));
  changed_.emplace(key);
}

void Storage::remove(std::string_view key) {
  auto found = values_.find(key);
  if (found == values_.end()) return;
  values_.erase(found);
  changed_.emplace(key);
}

void Storage::flush() {
  if (!changed_.empty() && !std::exchange(soon_, true)) app().soon(*this, [this] { write(); });
}

void Storage::write() {
  soon_ = false;
  if (changed_.empty() || place_.empty()) return;
  Json kept = Json::parse(files::readPlace(place_).value_or(""));  // a second client may have written meanwhile
  Json all = Json::object();
  for (const std::string& key : kept.keys())
    if (!changed_.contains(key)) all.set(key, kept[key]);
  for (auto& [key, value] : values_)
    if (kept.kind() != Json::Kind::Object || changed_.contains(key)) all.set(key, value);
  if (files::writeWhole(place_, all.dump())) changed_.clear();
}

void Storage::open(std::string place) {
  place_ = std::move(place);
  values_.clear();
  changed_.clear();
  soon_ = false;
  auto text = files::readPlace(place_);
  if (!text) return;
  Json all = Json::parse(*text);
  for (const std::string& key : all.keys()) values_.emplace(key, all[key]);
  if (all.kind() == Json::Kind::Object) return;
  logLine("damaged settings put aside: " + place_ + ".damaged");
  std::rename(place_.c_str(), (place_ + ".damaged").c_str());
}
