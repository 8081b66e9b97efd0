#include "core/SystemManager.h"

void SystemManager::Frame() { FrameCnt = (FrameCnt + 1) % kFrameSlots; }
