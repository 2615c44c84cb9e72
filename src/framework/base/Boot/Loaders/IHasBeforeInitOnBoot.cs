namespace KXFrameWork.Interface.IOC;

/// <summary>
/// Runs before anything boots, if the main module has one under the name KXFrameWork.Common.User.HasBeforeInitOnBoot.
/// </summary>
public interface IHasBeforeInitOnBoot
{
    void Do();
}
