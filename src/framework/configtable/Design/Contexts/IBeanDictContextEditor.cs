namespace KXFrameWork.Interface.IOC;

/// <summary>The project that the editor works on.</summary>
public interface IBeanDictContextEditor : IBeanDictContext;
