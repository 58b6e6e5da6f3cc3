#include "features/bag/install.h"

#include "core/module_type.h"
#include "features/bag/baggage_module.h"

void installBag(Game&) { modules().add<BaggageModule>(ModuleType::bag); }
