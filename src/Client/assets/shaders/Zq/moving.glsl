// Texture coordinates that pan, swing and turn, for models that say so. Seconds and repeats.

vec2 moving(vec2 uv) {
#ifdef MOVING
    uv = uv * _UVPan.zw + _UVPan.xy * now + _UVOsc.xy * sin(6.2831853 * (_UVOsc.zw * now + _UVOscPh));
    float angle = _UVRot * now;
    vec2 way = vec2(cos(angle), sin(angle)), from = uv - 0.5;
    uv = 0.5 + vec2(from.x * way.x - from.y * way.y, from.x * way.y + from.y * way.x);
#endif
    return uv;
}
