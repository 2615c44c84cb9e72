namespace KXFrameWork.Interface.IOC;

/// <summary>Answers while no other <see cref="IAppConfigProvider"/> is bound.</summary>
public interface IDefaultAppConfigProvider : IAppConfigProvider;
