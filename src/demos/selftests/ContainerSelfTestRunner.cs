/*
 * Registers one interface again and again with factories and checks after each step that the
 * generic and the Type-based Resolve both give the newest object. SelfTest covers registrations
 * without a name first, then under one name, and ends with TestRegisterG, which resolves two
 * interfaces after a single Register call. The registrations live in the static Container, so the
 * order of the steps matters.
 */
namespace KXFrameWork.Interface.IOC;

/// <summary>Later registrations of a service replace earlier ones, with a name and without, however one asks for it.</summary>
public static class ContainerSelfTestRunner
{
    private const string Named = "PK";

    public static void SelfTest()
    {
        foreach (var name in new[] { "dummy1", "dummy11" })
        {
            Container.Register<IContainterTestDummy0>(_ => new Dummy0 { Name = name }, ReuseScope.Container, null);
            Check.Equal(name, Container.Resolve<IContainterTestDummy0>()?.Name);
            Check.Equal(name, (Container.Resolve(typeof(IContainterTestDummy0)) as IContainterTestDummy0)?.Name);
        }
        foreach (var name in new[] { "dummy2", "dummy21" })
        {
            Container.Register<IContainterTestDummy0>(Named, _ => new Dummy0 { Name = name }, ReuseScope.Container, null);
            Check.Equal(name, Container.Resolve<IContainterTestDummy0>(Named)?.Name);
            Check.Equal(name, (Container.Resolve(typeof(IContainterTestDummy0), Named) as IContainterTestDummy0)?.Name);
        }
        // The named registrations must leave the unnamed one alone, so the last unnamed value,
        // dummy11, is still expected.
        Check.Equal("dummy11", Container.Resolve<IContainterTestDummy0>()?.Name);
        TestRegisterG();
    }

    /// <summary>A bean is found by each of its interfaces.</summary>
    public static void TestRegisterG()
    {
        FixtureDummyImpl.Register();
        Container.Resolve<IContainerTestDummy>()!.Do();
        Container.Resolve<IContainerTestDummy2>()!.Do2();
    }
}

public interface IContainterTestDummy0
{
    string Name { get; }
}

public sealed class Dummy0 : IContainterTestDummy0
{
    public string Name { get; set; } = "";
}
