#pragma once
// JSON without exceptions. The kind of a value is kept: "0" is a text and 0 a number.
#include <cstdint>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

class Json {
 public:
  enum class Kind { None, Flag, Number, Text, List, Object };
  static Json parse(std::string_view text);  // invalid text gives None
  Json() = default;

  Kind kind() const;
  explicit operator bool() const { return kind() != Kind::None; }
  bool isText() const { return kind() == Kind::Text; }
  bool isNumber() const { return kind() == Kind::Number; }
  int64_t asInt(int64_t otherwise = 0) const;  // reads a number, or a text of digits
  double asNumber() const;
  bool asFlag() const;
  std::string asText(std::string_view otherwise = {}) const;  // reads a text or a number
  int count() const;                                          // entries of a list or an object; otherwise 0
  Json operator[](int index) const;                           // None if out of range
  Json operator[](std::string_view key) const;
  Json operator[](const char* key) const { return (*this)[std::string_view(key)]; }
  std::vector<std::string> keys() const;

  // Writing.
  static Json object();
  static Json list();
  static Json of(std::string_view value);
  static Json of(const char* value) { return of(std::string_view(value)); }
  static Json of(int64_t value);
  static Json of(int value) { return of(static_cast<int64_t>(value)); }
  static Json of(bool value);
  Json& set(std::string_view key, const Json& value);
  Json& push(const Json& value);
  std::string dump() const;

 private:
  using Tree = nlohmann::json;
  explicit Json(Tree tree);
  Json(const std::shared_ptr<Tree>& root, Tree& branch) : tree_(root, &branch) {}
  Tree& unsharedTree();
  std::shared_ptr<Tree> tree_;  // a part keeps the whole tree alive; a shared tree is copied before it is changed
};
