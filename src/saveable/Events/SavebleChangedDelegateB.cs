namespace KXFrameWork.SPojo;

/// <summary>As <see cref="SavebleChangedDelegate"/>, until it returns false.</summary>
public delegate bool SavebleChangedDelegateB(Saveable pojo);
