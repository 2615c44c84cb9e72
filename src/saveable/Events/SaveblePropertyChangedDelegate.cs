namespace KXFrameWork.SPojo;

/// <summary>Hears that an attribute changed; null is no value any more.</summary>
public delegate void SaveblePropertyChangedDelegate(Saveable pojo, string attr, object? value);
