namespace KXFrameWork.Common;

/// <summary>A bean that does nothing, for self-tests of the container.</summary>
public class FixtureDummyImpl : IOCBeanComplex<FixtureDummyImpl>
{
    public virtual void Do() { }
    public virtual void Do2() { }
}
