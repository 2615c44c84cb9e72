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
