#include "data/static/world/buff_template.h"

#include "data/static/table/all_templates.h"

const BuffStateTemplateInfo* BuffTemplateInfo::getBuffStateTemplate() const {
  return allTemplates.buffStateTemplateList->getTemplate(stateId);
}
