namespace KXFrameWork.Interface.IOC;

/// <summary>The one that a caller may ask for in place of our own. Programs work without it.</summary>
public interface IOrgProtobuf : IProtobuf, ISolo;
