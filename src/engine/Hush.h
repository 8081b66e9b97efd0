// Keeps what libraries write to a stream of the program off the player's terminal.
#pragma once

class Hush {
public:
    explicit Hush(int stream); // STDOUT_FILENO or STDERR_FILENO, as long as this lives
    ~Hush();
    Hush(const Hush&) = delete;

private:
    const int stream_, kept_;
};
