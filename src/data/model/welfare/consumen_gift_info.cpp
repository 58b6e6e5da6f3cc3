#include "data/model/welfare/consumen_gift_info.h"

Model<ConsumenGiftInfo> models::consumenGiftInfo;
