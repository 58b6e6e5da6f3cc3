#pragma once

void hearPlayerMessages();
