// For builds that look for leaks: graphics drivers stay loaded. What they hold until the end is
// then in reach, and what they lose is reported under their names, so that leaks.txt can pass over
// it.
extern "C" int dlclose(void*) { return 0; }
