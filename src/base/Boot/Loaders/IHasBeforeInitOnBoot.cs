namespace KXFrameWork.Interface.IOC;

/// <summary>The main module's class KXFrameWork.Common.User.HasBeforeInitOnBoot can be one, which runs before all that boots.</summary>
public interface IHasBeforeInitOnBoot
{
    void Do();
}
