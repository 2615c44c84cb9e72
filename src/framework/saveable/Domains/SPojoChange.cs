namespace KXFrameWork.SPojo;

/// <summary>What an update changed.</summary>
/// <param name="Attr">Empty when it speaks of the whole object, after its attributes.</param>
/// <param name="Value">Null when the attribute has none any more; the object itself when it is about that.</param>
public readonly record struct SPojoChange(Saveable Pojo, string Attr, object? Value);
