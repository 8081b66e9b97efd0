/*
 * Brings the game to the scene and moment asked for, and collects the letters that the picture's
 * fonts need beyond the common ones.
 */
#include "app/Start.h"

#include "app/Options.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/Table.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Fonts.h"

void Start(Game& game, const Options& options) {
    if (!game.scenes.Knows(options.scene)) {
        std::string known;
        for (const std::string& name : game.scenes.Names()) known += ' ' + name;
        throw WrongOption("there is no scene " + options.scene + "; there are:" + known);
    }
    game.scenes.Load(options.scene);
    // A step of no length lets the loaded scene become the active one, which the next test relies
    // on.
    game.Advance(0);
    // Not a WrongOption: the name is known, so Main reports the error without the usage text.
    if (game.world.ActiveScene().name != options.scene)
        throw std::runtime_error("the scene " + options.scene + " cannot be played");
    if (!options.at.empty()) game.JumpTo(options.at);
}

// The game's name is written larger than common letters come.
std::string LettersOfTexts() {
    const std::string texts = ReadData("texts.tsv");
    std::string letters = RareLettersIn(texts + ReadData("cast.tsv") + ReadData("lines.tsv") +
                                        ReadData("lessons.tsv") + ReadData("manners.tsv"));
    const Table table("texts.tsv", texts);
    // Adds the whole name, even letters that RareLettersIn leaves out as common.
    for (const Table::Row& row : table.Rows())
        if (row.Text("key") == "title.name") letters += row.Text("Japanese");
    return letters;
}
