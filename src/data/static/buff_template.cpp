/*
 * Finds the state row of a buff through its `stateId`, anew at each call.
 */
#include "data/static/buff_template.h"

#include "data/static/all_templates.h"

const BuffStateTemplateInfo* BuffTemplateInfo::getBuffStateTemplate() const {
  return allTemplates.buffStateTemplateList->getTemplate(stateId);
}
