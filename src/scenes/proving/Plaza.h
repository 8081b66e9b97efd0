// A lookout with stairs and a lift, a turntable, a basin, crates to push and benches.
#pragma once

class Content;
class Object;

void AddPlaza(Object& plaza, Content& content);
