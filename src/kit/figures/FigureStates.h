// What people do: their clips, under the names of data/states.tsv.
#pragma once

#include "art/motion/States.h"
#include "engine/animation/AnimationStates.h"

class FigureStates {
public:
    FigureStates(); // reads the clips; throws when the data are broken

    // Bigger heads need other arm movements, so that hands still find them. 1 is an adult's.
    std::shared_ptr<const AnimationStates> For(float headSize);
    // How the data name the layer. None for the states of animals and machines.
    static const AnimationLayer* LayerNamed(std::string_view name);

    const std::shared_ptr<const art::ClipBook>& Clips() const { return clips_; }
    const std::vector<art::State>& Rows() const { return rows_; }

private:
    std::shared_ptr<const AnimationStates> Make(float headSize) const;

    std::shared_ptr<const art::ClipBook> clips_;
    std::vector<art::State> rows_;
    std::map<int, std::shared_ptr<const AnimationStates>> made_; // by eighths of the head's size
};
