#include "engine/navigation/NavGround.h"

void NavDoor::Let(NavKinds mayPass) { MayPass = mayPass; }
int NavGround::Refresh() { return 0; }
void NavGround::Enabled() {}
void NavGround::Disabled() {}
