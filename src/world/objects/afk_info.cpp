#include "world/objects/afk_info.h"

#include "core/global_data.h"
#include "data/static/world/map_template.h"

void AFKInfo::initAfkPath() {
  auto* map = allTemplates::mapTemplateList->getTemplate(globalData.currentMapId);
  afkPath_ = map ? map->afkPath : std::vector<Point>{};
  index_ = 0;
}
