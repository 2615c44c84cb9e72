using System.Runtime.InteropServices;

namespace MLib;

/// <summary>Eight bytes, seen as one number or another.</summary>
[StructLayout(LayoutKind.Explicit)]
public struct DoubleIntsBytesUnion
{
    [FieldOffset(0)] public double Double;
    [FieldOffset(0)] public long Long;
    [FieldOffset(0)] public int Int;
    [FieldOffset(4)] public int Int2;
    [FieldOffset(0)] public uint UInt;
    [FieldOffset(0)] public short Short;
    [FieldOffset(0)] public sbyte SByte;
    [FieldOffset(0)] public char Char;
    [FieldOffset(0)] public byte Byte0;
    [FieldOffset(1)] public byte Byte1;
    [FieldOffset(2)] public byte Byte2;
    [FieldOffset(3)] public byte Byte3;
    [FieldOffset(4)] public byte Byte4;
    [FieldOffset(5)] public byte Byte5;
    [FieldOffset(6)] public byte Byte6;
    [FieldOffset(7)] public byte Byte7;
}
