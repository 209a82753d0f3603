// Writes the number of appended records into the arguments of a draw, limited to the records that fit.
#ifdef KERNEL_Copy
layout(local_size_x = 1) in;

uniform int _Most;
uniform int _Place;

layout(std430) buffer Count { uint Appended; };
layout(std430) buffer Target { uint Arguments[]; };

void main()
{
    Arguments[_Place] = min(Appended, uint(_Most));
}
#endif
