namespace KXFrameWork.SPojo;

/// <summary>Hears of each attribute of an object that changed, until it returns false.</summary>
public delegate bool SavebleChangedDelegateC(Saveable pojo, string attr, object? value);
