// Filament keeps a surface from shading itself by one margin for the whole picture, though the
// texels of its shadow map grow with the distance: far walls and grazed ones get stripes. Here each
// pixel gets the margin that its own slope in the map needs.
#if defined(HAS_SHADOWING) && defined(HAS_DIRECTIONAL_LIGHTING) && !defined(HAS_VSM)
vec3 placeInShadowMap;

void findPlaceInShadowMap(float texels) {
    vec3 at = getCascadeLightSpacePosition(getShadowCascade());
    vec3 across = cross(dFdx(at), dFdy(at));
    vec2 slope = abs(across.xy) / max(abs(across.z), 1e-30);
    float texel = 1.0 / float(textureSize(light_shadowMap, 0).x);
    // Under a roof there are several maps, and a margin would let the sun through the ceiling.
    if ((frameUniforms.cascades & 0xFu) == 1u) at.z += min(texels * texel * (slope.x + slope.y), 0.01);
    placeInShadowMap = at;
}
#define getCascadeLightSpacePosition(cascade) placeInShadowMap
#else
void findPlaceInShadowMap(float texels) {}
#endif
