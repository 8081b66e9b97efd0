// How things lie in hands, on shoulders and on tables: the rows of data/props-held.tsv. Later rows
// count before earlier ones.
#pragma once

#include "math/Vec.h"
#include "props/Holder.h"
#include "props/PropType.h"

#include <optional>
#include <string>
#include <vector>

class Table;

struct PropPose {
    Vec3 at, turn;
    Vec3 size{1};
};

class PropPoses {
public:
    explicit PropPoses(const Table& table);
    std::optional<PropPose> Find(PropType type, Holder::Part part) const;

private:
    struct Row {
        std::vector<PropType> types;
        Holder::Part part;
        std::optional<Vec3> at, turn, size;
    };
    std::vector<Row> rows_;
};
