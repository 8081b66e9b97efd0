// Rows of small pictures of one size, in a file.
#pragma once

#include <cstdint>
#include <fstream>
#include <string>
#include <vector>

using Tile = std::vector<uint8_t>; // four bytes a pixel

inline void SaveSheet(const std::string& file, const std::vector<std::vector<Tile>>& rows,
                      int width, int height) {
    std::ofstream out(file, std::ios::binary);
    out << "P6 " << width * int(rows[0].size()) << ' ' << height * int(rows.size()) << " 255\n";
    for (const std::vector<Tile>& row : rows)
        for (int y = 0; y < height; ++y)
            for (const Tile& tile : row)
                for (int x = 0; x < width; ++x)
                    out.write(reinterpret_cast<const char*>(&tile[size_t(y * width + x) * 4]), 3);
}
