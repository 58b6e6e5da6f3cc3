#pragma once
// Six attributes with their names, values and the gain of the next step. In a layout: { "name": "attributes", "look": "attributes" }.
#include <optional>
#include <span>

#include "data/static/hero/property_info.h"
#include "ui/kit/view.h"

class AttributeRows : public View {
 public:
  static constexpr size_t ROWS = 6;
  explicit AttributeRows(std::span<const int> propertyIds = {});

  void showNames(std::span<const int> propertyIds);     // rows without a property stay empty
  void rename(std::span<const std::string_view> keys);  // replaces the names of the properties by the texts with these keys
  // Each row shows the entry of its property, or 0 if there is none.
  void showValues(const std::vector<PropertyInfo>& values);
  void showGains(const std::vector<PropertyInfo>& gains);  // only gains above 0 are shown
  void showDifferences(const std::vector<PropertyInfo>& differences);

 private:
  void showChange(size_t row, std::optional<double> change);
  std::vector<int> ids_;
};

std::vector<int> propertyIdsOf(const std::vector<PropertyInfo>& properties);
