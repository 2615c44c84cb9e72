namespace KXFrameWork.Interface.IOC;

/// <summary>Marks the interfaces by which a class wants to be found in the container.</summary>
public interface IContainerAware;
