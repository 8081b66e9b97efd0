// Somebody's part in a talk: stops, turns to the other, speaks, gestures, and then goes on.
#pragma once

#include "engine/objects/Object.h"

class Talker : public ComponentOf<Talker> {
public:
    static Talker& Of(Object& character); // who has none yet gets one

    // An animal cries, too.
    void Answer(const Object& other, const std::string& words, bool sitsDown = false);
    void Tell(const Object& other, const std::string& words, float heard); // by itself
    bool HasAnswered() const;                                              // ever
    void Add(const std::string& words); // once that has been read
    void Face(const Object& other);     // for a moment
    void LiftHead();                    // from the desk, for as long as a talk lasts
    void Gesture(const char* state, const char* base = ""); // for arms alone, or legs as well
    void Part();                                            // the talk is over for a while
    bool HasParted() const;
    // What it says to the player who comes by: its greeting, and after that something new. Friends
    // take up in the morning where they left off.
    std::string Greeting(const std::string& usual);
    void NoteTalk(); // more than a greeting: for today there is no need of one
    // From now on. News are told to whoever comes by, met before or not, friend or stranger.
    void GreetWith(const std::string& words, bool isNews = true);
    bool HasNews() const { return hasNews_; }
    // There is something to speak of in place of small talk: news, or what somebody is there for.
    bool HasMatter() const;
    std::string Matter() const;                        // in words; or nothing
    const char* HearPraise(const std::string& praise); // the occasion of the answer
    const char* HearSorry();                           // the same, of somebody who stays cross
    void NoteQuestion(const std::string& topic);
    bool WasAsked(const std::string& topic, int days) const; // in the last ones: 1 is today

    int Closeness = -1; // to the player, as it last spoke of it: 0..3; -1: not yet

private:
    void TurnTo(const Object& other);
    void LookAhead();

    bool hasNews_ = false;
    int metOn_ = -1, spokeOn_ = -1; // day
    int praisedOn_ = -1, praisedToday_ = 0;
    int sorryOn_ = -1, sorryToday_ = 0;
    double parted_ = -1e9; // seconds of the game
};
