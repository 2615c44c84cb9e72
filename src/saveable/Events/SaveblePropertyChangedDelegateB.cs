namespace KXFrameWork.SPojo;

/// <summary>As <see cref="SaveblePropertyChangedDelegate"/>, until it returns false.</summary>
public delegate bool SaveblePropertyChangedDelegateB(Saveable pojo, string attr, object? value);
