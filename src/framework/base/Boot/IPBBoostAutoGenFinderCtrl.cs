namespace KXFrameWork.Interface.IOC;

public interface IPBBoostAutoGenFinderCtrl : ISolo
{
    /// <summary>Generated accessors are bound directly; nobody has to search for them.</summary>
    bool Skip { get; }
}
