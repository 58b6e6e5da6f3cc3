#pragma once

void hearShopMessages();
