// Leaves before the eye make way as far as told, trunks only in the middle, where they may hide
// somebody. Pixels differ a little, which softens the edges.
bool isAside(float far, float aside) {
    bool isLeaf = int((1.0 - getColor().a) * 255.0 + 0.5) == 6;
    float fromMiddle = abs(getNormalizedViewportCoord().x - 0.5);
    float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    float stays = isLeaf ? 0.0 : smoothstep(0.1, 0.3, fromMiddle);
    return far < aside * (1.0 + 0.2 * grain) && grain >= stays;
}

// In a photo each tree is whole, or away if it stands between the eye and whom that follows. The uv
// lead from each point of a tree to its trunk.
bool isAway(vec3 seen, float reach) {
    const float crown = 3.0;                 // metres
    vec2 trunk = seen.xz + (getUV0() - 0.5) * vec2(16.0, -16.0);
    vec2 ahead = -normalize(getWorldFromViewMatrix()[2].xz);
    float along = dot(trunk, ahead);
    return along < reach && distance(trunk, ahead * max(along, 0.0)) < crown;
}
