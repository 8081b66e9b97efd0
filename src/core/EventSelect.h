// What a scene has bound to something that happens: functions that components list by name.
#pragma once

#include "engine/objects/Object.h"

struct EventSelect {
    struct Binding {
        Ref<Object> on;
        std::string function;
    };
    std::vector<Binding> Bindings;

    void Invoke(int argument) const {
        const std::vector<Binding> now = Bindings; // a function may bind others
        for (const Binding& each : now)
            if (each.on) each.on->Call(each.function, std::to_string(argument));
    }
};
