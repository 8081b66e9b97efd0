// What somebody says, one thing after the other: nothing is replaced before it could be read.
#pragma once

#include <deque>
#include <optional>
#include <string>

class Speech {
public:
    enum class Kind {
        Remark, // need not be said
        Reply,  // in small talk: the same as news, but it is not told again
        News,   // by themselves: once the last words have been read
        Answer, // to a deed of the player: at once
        Typed   // for a picture: at once, as it is, and on and on while the player is in the studio
    };
    struct Line {
        std::string words;
        float distance = -1, seconds = -1, raised = 0; // of its bubble
        bool movesMouth = true;
        Kind kind = Kind::News;
    };

    bool IsOn() const;                                            // and is being read
    const std::string& Words() const { return last_.line.words; } // the last ones
    bool HasMore() const { return !waiting_.empty(); }
    bool IsOver() const;               // for a moment, and nothing more is to come
    bool AskForTurn(const Line& line); // false: it waits for its turn, if it is worth that
    void Begin(const Line& line, float secondsToRead);
    void End();                 // it is taken back
    void Forget();              // news are out of date
    void Add(const Line& line); // later
    std::optional<Line> Next();

private:
    struct Said {
        Line line;
        double at; // second of the game
    };
    void Interrupt();
    bool Has(const Line& line) const;

    Said last_{{}, -1e9};
    double read_ = -1e9; // when the last words have been
    std::deque<Said> waiting_;
};
