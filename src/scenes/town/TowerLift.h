// Sets the lift of the tower house going.
#pragma once

class Object;

void ConnectTowerLift(Object& town);
