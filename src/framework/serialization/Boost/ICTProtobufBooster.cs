namespace KXFrameWork.Interface.IOC;

/// <summary>For the rows of config tables, which have models of their own.</summary>
public interface ICTProtobufBooster : IDefaultProtobufBooster;
