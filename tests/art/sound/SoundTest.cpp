/*
 * Makes clips by name from the recipes and compares them with the table in sounds.tsv. Rows go
 * from ListedClips to ExpectAsListed together with the clip made for them, which checks length,
 * looping and the seam of a loop. Effects are compared in loudness by their loudest tenth of a
 * second, music by the power of the whole. Songs come in pieces, so WholeSong first follows the
 * chain of pieces and joins them.
 */
#include "art/sound/Recipes.h"

#include "Loudness.h"
#include "engine/Data.h"

#include <gtest/gtest.h>

#include <future>
#include <sstream>

namespace {

using namespace sound;

// The cells stay text here: ExpectAsListed turns seconds into a number and compares plays with
// "loop".
struct Row { // of data/sounds.tsv
    std::string clip, folder, recipe, seconds, plays;
};

std::vector<Row> ListedClips(bool isMusic) {
    std::istringstream table(ReadData("sounds.tsv"));
    std::vector<Row> rows;
    std::string line;
    std::getline(table, line); // the heading
    while (std::getline(table, line)) {
        std::istringstream cells(line);
        Row row;
        // This order is that of the columns in the table. A line with too few cells leaves the
        // remaining fields empty.
        for (auto cell : {&Row::clip, &Row::folder, &Row::recipe, &Row::seconds, &Row::plays})
            std::getline(cells, row.*cell, '\t');
        // One folder holds the music, so the calls with true and false split the table without
        // overlap.
        if ((row.folder == "Sound_BGM") == isMusic) rows.push_back(row);
    }
    return rows;
}

// Samples of the channels alternate, so channel 1 of 2 is read at 1, 3, 5 and so on. Dividing by
// 32768 brings them into the range from -1 to 1.
std::vector<double> Weighted(const Clip& clip, int channel) {
    Ear ear(kRate);
    std::vector<double> heard;
    for (size_t i = size_t(channel); i < clip.pcm.size(); i += size_t(clip.channels))
        heard.push_back(ear(clip.pcm[i] / 32768.0));
    return heard;
}

double LoudestTenth(const Clip& clip) {
    constexpr size_t kWindow = kRate / 10, kHop = kRate / 100;
    std::vector<double> heard = Weighted(clip, 0);
    // Silence of one window goes on the end, so that a clip shorter than a tenth of a second still
    // fills a window.
    heard.resize(heard.size() + kWindow);
    double loudest = 0;
    for (size_t at = 0; at + kWindow < heard.size(); at += kHop)
        loudest = std::max(loudest, Power(std::span(heard).subspan(at, kWindow)));
    return Decibels(loudest);
}

// The channels' powers are added before the change to decibels, since decibels themselves do not
// add up.
double Loudness(const Clip& clip) { // of the whole
    double power = 0;
    for (int channel = 0; channel < clip.channels; ++channel)
        power += Power(Weighted(clip, channel));
    return Decibels(power);
}

// The bend where a loop starts again, against the sharpest one inside it.
double Joint(const Clip& clip) {
    const size_t count = clip.pcm.size() / size_t(clip.channels);
    const auto level = [&](size_t i) {
        // Past the end this wraps to the start: of 100 frames, i = 98 compares 98, 99 and 0, and i
        // = 99 compares 99, 0 and 1. Just these two cross the joint.
        const size_t at = i % count * size_t(clip.channels);
        return double(clip.pcm[at]) + (clip.channels > 1 ? clip.pcm[at + 1] : 0);
    };
    double inside = 0, joint = 0;
    for (size_t i = 0; i < count; ++i) {
        double& bend = i + 2 < count ? inside : joint;
        // The bend is the second difference: levels of 10, 20, 30 give 0, but 10, 20, 90 give 60.
        // A steep but steady slope therefore does not count as a click.
        bend = std::max(bend, std::abs(level(i) - 2 * level(i + 1) + level(i + 2)));
    }
    return joint / inside;
}

// All its pieces, and the joints between them, none of which may be heard.
Clip WholeSong(const std::string& name) {
    Clip whole;
    std::string piece = name;
    do {
        Clip made = MakeClip(piece);
        // A piece that cannot be made empties the whole song, and ExpectAsListed then fails with
        // the name of its row.
        if (made.pcm.empty()) return {};
        if (!whole.pcm.empty()) {
            // The new piece's beginning goes before the old one's end, because Joint looks at the
            // place where the end wraps to the start. Both must have at least kRate samples,
            // counted over all channels.
            std::vector<std::int16_t> ends(whole.pcm.end() - kRate, whole.pcm.end());
            ends.insert(ends.begin(), made.pcm.begin(), made.pcm.begin() + kRate);
            EXPECT_LT(Joint({.channels = made.channels, .pcm = std::move(ends)}), 1.5) << piece;
        }
        whole.channels = made.channels;
        whole.loop = made.loop;
        whole.pcm.insert(whole.pcm.end(), made.pcm.begin(), made.pcm.end());
        // The song is complete when the chain comes back to its first name, so a song of one piece
        // has to name itself as next.
        piece = made.next;
    } while (piece != name);
    return whole;
}

void ExpectAsListed(const Row& row, const Clip& clip) {
    // This leaves the function at once, so an empty clip never reaches Joint, which takes a
    // remainder by the number of frames.
    ASSERT_FALSE(clip.pcm.empty()) << row.clip;
    const double seconds = double(clip.pcm.size()) / clip.channels / kRate;
    EXPECT_NEAR(seconds, std::stod(row.seconds), 0.02) << row.clip;
    EXPECT_EQ(clip.loop, row.plays == "loop") << row.clip;
    EXPECT_TRUE(!clip.loop || Joint(clip) < 1) << row.clip << " clicks where it starts again";
}

TEST(Sound, EveryListedClipIsMade) {
    const std::vector<Row> rows = ListedClips(false);
    EXPECT_GT(rows.size(), 100u);
    for (const Row& row : rows) {
        EXPECT_TRUE(HasClip(row.clip)) << row.clip;
        ExpectAsListed(row, MakeClip(row.clip));
    }
    EXPECT_FALSE(HasClip("doorOpen"));
    EXPECT_TRUE(MakeClip("doorOpen").pcm.empty());
}

TEST(Sound, EverybodyMurmursAsLongAsTheyTalk) {
    for (const char* voice : {"Child", "Boy", "Girl", "Man", "Woman"}) {
        const Clip word = MakeClip(TalkClip(voice, "Yo!"));
        const Clip question = MakeClip(TalkClip(voice, "Shall we go to the beach tomorrow?"));
        EXPECT_GT(word.pcm.size(), kRate / 5u) << voice;
        EXPECT_GT(question.pcm.size(), word.pcm.size()) << voice;
    }
}

TEST(Sound, ClipsOfOneKindAreEquallyLoud) {
    for (const Kind& kind : Kinds())
        for (const Effect& effect : kind.effects) {
            // An effect can have several names parted by "|"; the first one stands for them all.
            const std::string_view name = Split(effect.names, "|")[0];
            EXPECT_NEAR(LoudestTenth(MakeClip(name)), kind.loudness, 1.5) << name;
        }
}

TEST(Sound, MusicIsMadeAsListedAndEquallyLoud) {
    std::vector<std::pair<Row, std::future<Clip>>> music;
    // Every song starts on a thread of its own before the first result is awaited below, so they
    // are made side by side but checked in the table's order.
    for (const Row& row : ListedClips(true))
        music.emplace_back(row, std::async(std::launch::async, WholeSong, row.clip));
    EXPECT_GT(music.size(), 15u);
    for (auto& [row, making] : music) {
        const Clip clip = making.get();
        ExpectAsListed(row, clip);
        EXPECT_NEAR(Loudness(clip), -26, 1.5) << row.clip;
    }
}

} // namespace
