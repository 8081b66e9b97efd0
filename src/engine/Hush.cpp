/*
 * Points a stream at /dev/null while the object lives, and puts the kept duplicate back
 * afterwards.
 */
#include "engine/Hush.h"

#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

Hush::Hush(int stream) : stream_(stream), kept_(dup(stream)) {
    std::fflush(nullptr); // what was written before is still told
    const int nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, stream_);
    close(nowhere);
}

Hush::~Hush() {
    // Text still buffered must go out now, or it would reach the terminal after all.
    std::fflush(nullptr);
    dup2(kept_, stream_);
    close(kept_);
}
