#pragma once
// Six attributes: name, value, and what the next step would add. { "name": "attributes", "look": "attributes" } is its place.
#include <optional>
#include <span>

#include "data/static/hero/property_info.h"
#include "ui/kit/view.h"

class AttributeRows : public View {
 public:
  static constexpr size_t ROWS = 6;
  explicit AttributeRows(std::span<const int> propertyIds = {});

  void showNames(std::span<const int> propertyIds);     // rows beyond them stay empty
  void rename(std::span<const std::string_view> keys);  // other words than the properties' own
  // Each row takes the entry of its property; one that has none counts as 0.
  void showValues(const std::vector<PropertyInfo>& values);
  void showGains(const std::vector<PropertyInfo>& gains);  // only those above 0 are seen
  void showDifferences(const std::vector<PropertyInfo>& differences);

 private:
  void showChange(size_t row, std::optional<double> change);
  std::vector<int> ids_;
};

std::vector<int> propertyIdsOf(const std::vector<PropertyInfo>& properties);
