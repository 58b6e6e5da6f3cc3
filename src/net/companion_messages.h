#pragma once

void hearCompanionMessages();
