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
  changed_ = true;
}

void Storage::remove(std::string_view key) {
  auto found = values_.find(key);
  if (found == values_.end()) return;
  values_.erase(found);
  changed_ = true;
}

void Storage::flush() {
  if (changed_ && !std::exchange(soon_, true)) app().soon(*this, [this] { write(); });
}

void Storage::write() {
  soon_ = false;
  if (!changed_ || place_.empty()) return;
  Json all = Json::object();
  for (auto& [key, value] : values_) all.set(key, value);
  changed_ = !files::writeWhole(place_, all.dump());
}

void Storage::open(std::string place) {
  place_ = std::move(place);
  values_.clear();
  changed_ = soon_ = false;
  auto text = files::readPlace(place_);
  if (!text) return;
  Json all = Json::parse(*text);
  for (const std::string& key : all.keys()) values_.emplace(key, all[key]);
  if (all.kind() == Json::Kind::Object) return;
  logLine("damaged settings put aside: " + place_ + ".damaged");
  std::rename(place_.c_str(), (place_ + ".damaged").c_str());
}
