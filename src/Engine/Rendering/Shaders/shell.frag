uniform vec4 colour;
out vec4 picture;

void main()
{
    picture = vec4(colour.rgb, 0.05);
}
