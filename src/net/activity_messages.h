#pragma once

void hearActivityMessages();  // daily activities, achievements and timed events
