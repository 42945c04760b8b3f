// Pictures and letters of the interface: one texture times one colour, which may be above 1.
#ifdef VERTEX
layout(location = 0) in vec4 placeUv;
layout(location = 1) in vec4 tint;
out vec2 uv;
out vec4 color;
uniform vec4 toClip;    // pixels from the top left to clip space

void main()
{
    uv = placeUv.zw;
    color = tint;
    gl_Position = vec4(placeUv.xy * toClip.xy + toClip.zw, 0.0, 1.0);
}
#else
in vec2 uv;
in vec4 color;
out vec4 result;
uniform sampler2D picture;

void main()
{
    result = texture(picture, uv) * color;
}
#endif
