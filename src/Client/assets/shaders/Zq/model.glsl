// Texture coordinates that move: pan, scale, swing and turn. Only compiled for materials that ask for it.

vec2 moved(vec2 uv) {
#ifdef MOVING
    uv = uv * _UVPan.zw + fract(_UVPan.xy * now);
    uv += _UVOsc.xy * sin(6.2831853 * fract(_UVOsc.zw * now + _UVOscPh.xy));
    float angle = _UVRot.x * now;
    uv -= 0.5;
    uv = vec2(uv.x * cos(angle) - uv.y * sin(angle), uv.x * sin(angle) + uv.y * cos(angle)) + 0.5;
#endif
    return uv;
}
