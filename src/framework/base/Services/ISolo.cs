namespace KXFrameWork.Interface.IOC;

/// <summary>Marks a type that is meant for a service slot.</summary>
public interface ISolo : IFreeNewSingleton;
