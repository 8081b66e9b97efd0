// Props that move in the wind: kites, flags, banners, carp.
#pragma once

class Models;
class Resources;

void RegisterFluttering(Resources& resources, Models& models); // in place of their mere looks
