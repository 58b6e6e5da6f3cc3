#include "data/model/people/oath_info.h"

Model<OathInfo> models::oathInfo;
