namespace KXFrameWork.Interface.IOC;

/// <summary>For messages.</summary>
public interface IExtraObjectsToWarmUpPBDefault : IExtraObjectsToWarmUp;
