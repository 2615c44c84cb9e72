namespace KXFrameWork.SPojo;

/// <summary>
/// Marks the base of classes whose objects may stand for each other: they are numbered together, and each remembers its class.
/// </summary>
public interface ISaveAsFamily;
