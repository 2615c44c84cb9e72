namespace KXProtoBuf;

/// <summary>A <see cref="ValueSerializer{T}"/> of any type.</summary>
internal interface IValueNode;
