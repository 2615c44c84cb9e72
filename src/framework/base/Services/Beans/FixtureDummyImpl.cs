namespace KXFrameWork.Common;

/// <summary>A bean that does nothing, for self-tests of the container.</summary>
public class FixtureDummyImpl : IOCBeanComplex<FixtureDummyImpl>, IContainerTestDummy, IContainerTestDummy2
{
    public virtual void Do() { }
    public virtual void Do2() { }
}
