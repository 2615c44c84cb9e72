namespace KXFrameWork.SPojo;

/// <summary>The marks that a class or property carries.</summary>
[Flags]
public enum SaveableMarks
{
    None = 0,
    Include = 1,
    Ignore = 2,
    Private = 4,
    Public = 8,
    NeedFullControlToWrite = 16,
    FreeWrite = 32,
}

/// <summary>Keeps a property that is not public.</summary>
[AttributeUsage(AttributeTargets.Property, Inherited = false)]
public sealed class SPojoIncludeAttribute : Attribute;

/// <summary>A property that is worked out and not kept.</summary>
[AttributeUsage(AttributeTargets.Property, Inherited = false)]
public sealed class SPojoIgnoreAttribute : Attribute;

/// <summary>Makes an exception in a class that is <see cref="SPojoPrivateAttribute">private</see>.</summary>
[AttributeUsage(AttributeTargets.Property, Inherited = false)]
public sealed class SPojoPublicAttribute : Attribute;

/// <summary>Only the side that owns the data has this; the other side is never told.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Property, Inherited = false)]
public sealed class SPojoPrivateAttribute : Attribute;

/// <summary>Makes an exception where only the owner may write. On a class it speaks of free attributes alone, such as the keys of a dictionary.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Property, Inherited = false)]
public sealed class SPojoFreeWriteAttribute : Attribute;

/// <summary>Only the side that owns the data may write this.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Property, Inherited = false)]
public sealed class SPojoNeedFullControlToWriteAttribute : Attribute;
