#pragma once

void hearActivityMessages();  // the day's activities, achievements, and events that open by the clock
