/*
 * Ties a run of indices, beginning at FirstIndex, to the one DrawState it is drawn with.
 */
namespace Engine;

public readonly record struct DrawCall(DrawState State, int FirstIndex, int Indices);
