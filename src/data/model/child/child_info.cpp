#include "data/model/child/child_info.h"

Model<ChildInfo> models::childInfo;
