// Where a surface has its picture. Just beyond the edge of one that the view grazes, the next pixel is
// millions of pictures away: without a graphics card it would take minutes to mix them all.
vec2 onPicture(vec2 at) { return clamp(at, -128.0, 128.0); }
