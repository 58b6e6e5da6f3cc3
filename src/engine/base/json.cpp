/*
 * Parses text into a tree behind a shared pointer and reads it with fallback values in place of
 * exceptions. parse() refuses a text with too many values before it builds the tree, and one
 * nested too deeply afterwards. The [] operators return parts that point into the same tree and
 * share its ownership, so no branch is copied for reading. set() and push() store a copy of their
 * argument and first detach from a tree that others share.
 */
#include "engine/base/json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/base/text.h"

namespace {
constexpr int MAX_DEPTH = 100;       // levels of nesting; limited because functions that read a tree are recursive
constexpr int MAX_VALUES = 500'000;  // limits the memory: a value can come from two bytes of text, but takes many times as much

// Stops at level 0, so its own recursion is limited too. With `levels` 1, [1] passes and [[1]] is
// deeper.
bool isDeeper(const nlohmann::json& tree, int levels) {
  return tree.is_structured() && (levels == 0 || std::ranges::any_of(tree, [&](auto& branch) { return isDeeper(branch, levels - 1); }));
}

template <class Number>
std::optional<Number> numberIn(const std::string& text) {
  Number number = 0;
  const char* end = text.data() + text.size();
  auto [at, error] = std::from_chars(text.data(), end, number);
  // The whole text must be the number: "12px", " 12", "+12" and an empty text give nothing, as
  // does a number out of range.
  if (error != std::errc() || at != end) return {};
  return number;
}
}  // namespace

Json Json::parse(std::string_view text) {
  // Separators inside texts count as well, so the estimate can be too high but not too low.
  auto values = std::ranges::count_if(text, [](char c) { return c == ',' || c == '[' || c == '{'; });  // at most one value follows each
  Tree tree = values <= MAX_VALUES ? Tree::parse(text, nullptr, false) : Tree();
  if (tree.is_discarded() || isDeeper(tree, MAX_DEPTH)) return {};
  return Json(std::move(tree));
}

Json::Json(Tree tree) : tree_(std::make_shared<Tree>(std::move(tree))) {}

Json::Kind Json::kind() const {
  if (!tree_ || tree_->is_null()) return Kind::None;
  if (tree_->is_boolean()) return Kind::Flag;
  if (tree_->is_number()) return Kind::Number;
  if (tree_->is_string()) return Kind::Text;
  return tree_->is_array() ? Kind::List : Kind::Object;
}

// A text must hold a whole number, so "2.5" gives `otherwise`, while the number 2.5 is cut to 2.
int64_t Json::asInt(int64_t otherwise) const {
  if (kind() == Kind::Text) return numberIn<int64_t>(tree_->get_ref<const std::string&>()).value_or(otherwise);
  if (kind() != Kind::Number) return otherwise;
  // Converting a double beyond the range of int64_t is undefined, so the size is checked before
  // the cast.
  if (tree_->is_number_float()) return std::abs(asNumber()) < 0x1p63 ? static_cast<int64_t>(asNumber()) : otherwise;
  auto number = tree_->get<int64_t>();
  // Unsigned numbers from 2^63 on turn negative in the conversion, which gives them away.
  bool isTooLarge = tree_->is_number_unsigned() && number < 0;  // for int64_t
  return isTooLarge ? otherwise : number;
}

double Json::asNumber() const {
  if (kind() == Kind::Number) return tree_->get<double>();
  if (kind() != Kind::Text) return 0;
  double number = numberIn<double>(tree_->get_ref<const std::string&>()).value_or(0);
  // from_chars also accepts "inf" and "nan", which must not get into calculations.
  return std::isfinite(number) ? number : 0;
}

// Texts are false, even "true" and "1".
bool Json::asFlag() const {
  if (kind() == Kind::Number) return asNumber() != 0;
  return kind() == Kind::Flag && tree_->get<bool>();
}

std::string Json::asText(std::string_view otherwise) const {
  if (kind() == Kind::Text) return tree_->get<std::string>();
  if (kind() != Kind::Number) return std::string(otherwise);
  return tree_->is_number_float() ? TextValue(asNumber()).text() : tree_->dump();
}

int Json::count() const { return tree_ && tree_->is_structured() ? static_cast<int>(tree_->size()) : 0; }

Json Json::operator[](int index) const {
  if (kind() != Kind::List || index < 0 || index >= count()) return {};
  return Json(tree_, (*tree_)[static_cast<size_t>(index)]);
}

Json Json::operator[](std::string_view key) const {
  if (kind() != Kind::Object) return {};
  auto found = tree_->find(key);
  return found != tree_->end() ? Json(tree_, *found) : Json();
}

std::vector<std::string> Json::keys() const {
  std::vector<std::string> keys;
  if (kind() == Kind::Object)
    for (auto& entry : tree_->items()) keys.push_back(entry.key());
  return keys;
}

Json Json::object() { return Json(Tree::object()); }
Json Json::list() { return Json(Tree::array()); }
Json Json::of(std::string_view value) { return Json(Tree(value)); }
Json Json::of(int64_t value) { return Json(Tree(value)); }
Json Json::of(bool value) { return Json(Tree(value)); }

// Returns a tree that can be changed. If other Json objects share the current tree, copies it first.
Json::Tree& Json::unsharedTree() {
  // Copies only the part that tree_ points to. A change to a part therefore does not reach the
  // whole it was read from; put the part back with set().
  if (tree_.use_count() > 1) tree_ = std::make_shared<Tree>(*tree_);
  return *tree_;
}

Json& Json::set(std::string_view key, const Json& value) {
  Tree copy = value.tree_ ? *value.tree_ : Tree();  // copied first, because `value` may be this object
  // A value of any other kind is dropped here and replaced by an empty object.
  if (kind() != Kind::Object) *this = object();
  unsharedTree()[std::string(key)] = std::move(copy);
  return *this;
}

Json& Json::push(const Json& value) {
  // Copied before the list changes, so that a list can be pushed into itself: [1] becomes [1,[1]].
  Tree copy = value.tree_ ? *value.tree_ : Tree();
  if (kind() != Kind::List) *this = list();
  unsharedTree().push_back(std::move(copy));
  return *this;
}

// Replaces invalid UTF-8, because the default error handler would throw.
std::string Json::dump() const { return tree_ ? tree_->dump(-1, ' ', false, Tree::error_handler_t::replace) : "null"; }
