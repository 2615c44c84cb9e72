using System.Reflection;

namespace KXFrameWork.Interface.IOC;

/// <summary>A serializer for the same messages.</summary>
public interface IProtobuf
{
    T? DeepClone<T>(T? instance);
    void Serialize<T>(Stream destination, T instance);
    T? Deserialize<T>(Stream source);
    object? Deserialize(Type type, Stream source);
    object? NonGenericDeserialize(Type type, Stream source);
}

/// <summary>The one that a caller may ask for in place of our own. Programs work without it.</summary>
public interface IOrgProtobuf : IProtobuf, ISolo;

/// <summary>Knows which type a name from another process means.</summary>
public interface IKnowTypesByName
{
    /// <summary>Null for a name that it doesn't know.</summary>
    Type? LoadTypeCached(string typeName);
}

/// <summary>Message types of the program that can't carry marks.</summary>
public interface IProtoBufTypesUserDefined : ISolo
{
    /// <summary>Members are numbered from 1, in this order.</summary>
    IReadOnlyList<(Type Type, string[] Members)> UserDefines { get; }
}

/// <summary>What the program wants to know when all its messages are checked.</summary>
public interface IPBCloneTestSetup : ISolo
{
    /// <summary>Loads what the samples need.</summary>
    void Setup();

    bool Skip(Type type);

    /// <summary>A value for a member of a sample; null for any.</summary>
    object? CreateMember(MemberInfo member);

    /// <summary>How often all types are checked, each time in another order.</summary>
    int Round { get; }

    /// <summary>The members of samples stay as they are made.</summary>
    bool NoDeep { get; }

    /// <summary>No line for each type.</summary>
    bool Silent { get; }
}

/// <summary>Generated accessors for the types of a model.</summary>
public interface IDefaultProtobufBooster : ISolo
{
    /// <summary>Registers them all.</summary>
    void Do(KXProtoBuf.Booster booster);

    void ResetUsage();

    /// <summary>Lets idle boxes go; the counts stay.</summary>
    void ResetPoolBuffer();

    /// <summary>A line about what the accessors did.</summary>
    string Usage { get; }

    /// <summary>Writes and reads a sample of each type, twice.</summary>
    /// <param name="t1">Seconds of the first time.</param>
    /// <param name="t2">Seconds of the second time.</param>
    void WarmUp(bool trace, out float t1, out float t2);
}

/// <summary>For the rows of config tables, which have models of their own.</summary>
public interface ICTProtobufBooster : IDefaultProtobufBooster;

/// <summary>Accessors written by hand.</summary>
public interface IKXBoostHelper
{
    void Do(KXProtoBuf.Booster booster);
}

/// <summary>Samples for the serializer's warm-up that no type tells: dictionaries of this and that.</summary>
public interface IExtraObjectsToWarmUp : ISolo
{
    object[]? Objects { get; }
}

/// <summary>For messages.</summary>
public interface IExtraObjectsToWarmUpPBDefault : IExtraObjectsToWarmUp;

/// <summary>For the rows of config tables.</summary>
public interface IExtraObjectsToWarmUpPBCT : IExtraObjectsToWarmUp;
