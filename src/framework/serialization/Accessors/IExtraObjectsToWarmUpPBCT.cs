namespace KXFrameWork.Interface.IOC;

/// <summary>For the rows of config tables.</summary>
public interface IExtraObjectsToWarmUpPBCT : IExtraObjectsToWarmUp;
