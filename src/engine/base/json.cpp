#include "engine/base/json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <variant>

#include "engine/base/text.h"

namespace {
constexpr size_t DEEPEST = 100;          // who reads a tree does so by calling itself
constexpr size_t MOST_VALUES = 500'000;  // two bytes of text can make one, and it takes a hundred times as many
}  // namespace

struct Json::Value {
  Kind kind = Kind::None;
  std::variant<bool, int64_t, double> scalar = false;
  std::string text;
  std::vector<std::string> keys;                      // of an object, in the order of the file
  std::map<std::string, size_t, std::less<>> places;  // of the keys
  std::vector<Json> items;

  Json* find(std::string_view key) {
    auto at = places.find(key);
    return at != places.end() ? &items[at->second] : nullptr;
  }
  Json& place(std::string_view key) {
    if (auto [at, isNew] = places.emplace(key, keys.size()); !isNew) return items[at->second];
    keys.emplace_back(key);
    return items.emplace_back();
  }
};

// Between the library and our values: takes what its parser finds, and gives back what it shall write.
struct JsonBuilder {
  Json root;
  std::vector<Json*> open;
  Json* next = &root;  // where the next value of an object goes
  size_t values = 0;

  bool add(Json value) {
    put(std::move(value));
    return values <= MOST_VALUES;
  }
  Json& put(Json value) {
    ++values;
    Json* place = next;
    if (!open.empty() && open.back()->kind() == Json::Kind::List) place = &open.back()->value_->items.emplace_back();
    *place = std::move(value);
    return *place;
  }
  bool enter(Json value) {
    open.push_back(&put(std::move(value)));
    return open.size() <= DEEPEST && values <= MOST_VALUES;
  }
  bool leave() {
    open.pop_back();
    return true;
  }

  // The names are the parser's.
  bool null() { return add({}); }
  bool boolean(bool value) { return add(Json::of(value)); }
  bool number_integer(int64_t value) { return add(Json::of(value)); }
  bool number_unsigned(uint64_t value) {
    return add(value <= INT64_MAX ? Json::of(static_cast<int64_t>(value)) : Json::of(static_cast<double>(value)));
  }
  bool number_float(double value, const std::string&) { return add(Json::of(value)); }
  bool string(const std::string& value) { return add(Json::of(value)); }
  bool binary(const nlohmann::json::binary_t&) { return false; }
  bool start_object(size_t) { return enter(Json::object()); }
  bool end_object() { return leave(); }
  bool start_array(size_t) { return enter(Json::list()); }
  bool end_array() { return leave(); }
  bool key(const std::string& name) {
    next = &open.back()->value_->place(name);
    return true;
  }
  bool parse_error(size_t, const std::string&, const nlohmann::json::exception&) { return false; }

  static nlohmann::ordered_json forLibrary(const Json& json) {
    nlohmann::ordered_json out;
    if (json.kind() == Json::Kind::Text) out = json.value_->text;
    if (json.kind() == Json::Kind::Flag || json.kind() == Json::Kind::Number)
      std::visit([&](auto value) { out = value; }, json.value_->scalar);
    if (json.kind() == Json::Kind::List) {
      out = nlohmann::ordered_json::array();
      for (const Json& item : json.value_->items) out.push_back(forLibrary(item));
    }
    if (json.kind() == Json::Kind::Object) {
      out = nlohmann::ordered_json::object();
      for (size_t i = 0; i < json.value_->keys.size(); ++i) out.emplace(json.value_->keys[i], forLibrary(json.value_->items[i]));
    }
    return out;
  }
};

Json Json::parse(std::string_view text) {
  JsonBuilder builder;
  return nlohmann::json::sax_parse(text, &builder) ? builder.root : Json();
}

Json::Kind Json::kind() const { return value_ ? value_->kind : Kind::None; }

int64_t Json::asInt(int64_t otherwise) const {
  if (kind() == Kind::Text) {
    int64_t number = 0;
    const char* end = value_->text.data() + value_->text.size();
    auto [at, error] = std::from_chars(value_->text.data(), end, number);
    return error == std::errc() && at == end ? number : otherwise;
  }
  if (kind() != Kind::Number) return otherwise;
  if (auto* whole = std::get_if<int64_t>(&value_->scalar)) return *whole;
  double number = std::get<double>(value_->scalar);
  return std::abs(number) < 0x1p63 ? static_cast<int64_t>(number) : otherwise;
}

double Json::asNumber(double otherwise) const {
  if (kind() == Kind::Text) {
    double number = 0;
    const char* end = value_->text.data() + value_->text.size();
    auto [at, error] = std::from_chars(value_->text.data(), end, number);
    return error == std::errc() && at == end && std::isfinite(number) ? number : otherwise;
  }
  if (kind() != Kind::Number) return otherwise;
  if (auto* whole = std::get_if<int64_t>(&value_->scalar)) return static_cast<double>(*whole);
  return std::get<double>(value_->scalar);
}

bool Json::asFlag(bool otherwise) const {
  if (kind() == Kind::Number) return asNumber() != 0;
  return kind() == Kind::Flag ? std::get<bool>(value_->scalar) : otherwise;
}

std::string Json::asText(std::string_view otherwise) const {
  if (kind() == Kind::Text) return value_->text;
  if (kind() != Kind::Number) return std::string(otherwise);
  auto* whole = std::get_if<int64_t>(&value_->scalar);
  return whole ? TextValue(*whole).text() : TextValue(std::get<double>(value_->scalar)).text();
}

int Json::count() const { return value_ ? static_cast<int>(value_->items.size()) : 0; }

Json Json::operator[](int index) const { return index >= 0 && index < count() ? value_->items[static_cast<size_t>(index)] : Json(); }

Json Json::operator[](std::string_view key) const {
  const Json* found = value_ ? value_->find(key) : nullptr;
  return found ? *found : Json();
}

std::vector<std::string> Json::keys() const { return value_ ? value_->keys : std::vector<std::string>(); }

Json::Value& Json::own() {
  if (!value_) value_ = std::make_shared<Value>();
  if (value_.use_count() > 1) value_ = std::make_shared<Value>(*value_);
  return *value_;
}

Json Json::object() { return Json(std::make_shared<Value>(Value{.kind = Kind::Object})); }
Json Json::list() { return Json(std::make_shared<Value>(Value{.kind = Kind::List})); }
Json Json::of(std::string_view value) { return Json(std::make_shared<Value>(Value{.kind = Kind::Text, .text = std::string(value)})); }
Json Json::of(int64_t value) { return Json(std::make_shared<Value>(Value{.kind = Kind::Number, .scalar = value})); }
Json Json::of(double value) { return Json(std::make_shared<Value>(Value{.kind = Kind::Number, .scalar = value})); }
Json Json::of(bool value) { return Json(std::make_shared<Value>(Value{.kind = Kind::Flag, .scalar = value})); }

Json& Json::set(std::string_view key, const Json& value) {
  Json kept = value;  // it may be this very object
  if (kind() != Kind::Object) *this = object();
  own().place(key) = kept;
  return *this;
}

Json& Json::push(const Json& value) {
  Json kept = value;
  if (kind() != Kind::List) *this = list();
  own().items.push_back(kept);
  return *this;
}

std::string Json::dump() const {
  return JsonBuilder::forLibrary(*this).dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}
