using System.Runtime.InteropServices;

namespace MLib;

/// <summary>Eight bytes, seen as one number or another.</summary>
[StructLayout(LayoutKind.Explicit)]
public struct DoubleIntsBytesUnion
{
    [FieldOffset(0)] public double Double;
    [FieldOffset(0)] public long Long;
    [FieldOffset(0)] public int Int;
}
