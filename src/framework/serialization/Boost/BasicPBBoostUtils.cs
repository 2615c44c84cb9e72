using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Engine;

namespace KXProtoBuf;

/// <summary>Vectors, which carry no marks. Their components are numbered in this order.</summary>
public static class BasicPBBoostUtils
{
    private static readonly Dictionary<Type, MemberInfo[]> members;

    public static readonly (Type Type, string[] Members)[] TypeMembers =
    [
        (typeof(System.Numerics.Vector2), ["X", "Y"]),
        (typeof(System.Numerics.Vector3), ["X", "Y", "Z"]),
        (typeof(System.Numerics.Vector4), ["X", "Y", "Z", "W"]),
        (typeof(Vector2), ["x", "y"]),
        (typeof(Vector2Int), ["x", "y"]),
        (typeof(Vector3), ["x", "y", "z"]),
        (typeof(Vector3Int), ["x", "y", "z"]),
        (typeof(Vector4), ["x", "y", "z", "w"]),
        (typeof(Quaternion), ["x", "y", "z", "w"]),
    ];

    static BasicPBBoostUtils() => members = TypeMembers.ToDictionary(
        static one => one.Type,
        static one => Array.ConvertAll(one.Members, name => (MemberInfo?)one.Type.GetField(name) ?? one.Type.GetProperty(name)!));

    public static Type[] Types => Array.ConvertAll(TypeMembers, static one => one.Type);

    public static bool TryGetAllBoostMembers(Type type, [NotNullWhen(true)] out MemberInfo[]? mis) =>
        members.TryGetValue(type, out mis);
}
