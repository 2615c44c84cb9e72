namespace KXFrameWork.Interface.IOC;

/// <summary>Marks the classes that have one instance, behind a static property Instance.</summary>
public interface IKXSingletonTag : ISolo;
