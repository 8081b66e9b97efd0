// The bytes that the program has asked for and not given back.
#pragma once

#include <malloc.h>

inline size_t HeapInUse() {
    const struct mallinfo2 heap = mallinfo2();
    return heap.uordblks + heap.hblkhd;
}
