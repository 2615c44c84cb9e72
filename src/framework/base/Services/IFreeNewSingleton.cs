namespace KXFrameWork.Interface.IOC;

/// <summary>Marks what service slots serve; registering such a type in the container is needless.</summary>
public interface IFreeNewSingleton;
