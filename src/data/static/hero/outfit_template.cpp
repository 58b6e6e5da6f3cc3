#include "data/static/hero/outfit_template.h"

#include <algorithm>

const ChildOutLookTemplateInfo* ChildOutLookTemplateList::getFigure(int id) const {
  auto first = std::ranges::find(getTemplates(), id, &ChildOutLookTemplateInfo::id);
  return first == getTemplates().end() ? nullptr : &*first;
}
