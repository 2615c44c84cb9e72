namespace KXFrameWork.SPojo;

/// <summary>Hears that something about an object changed.</summary>
public delegate void SavebleChangedDelegate(Saveable pojo);
