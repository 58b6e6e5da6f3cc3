#pragma once

void hearSystemMessages();
