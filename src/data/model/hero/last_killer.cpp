/*
 * Defines the shared model that holds the last killer's data.
 */
#include "data/model/hero/last_killer.h"

Model<LastKiller> models::lastKiller;
