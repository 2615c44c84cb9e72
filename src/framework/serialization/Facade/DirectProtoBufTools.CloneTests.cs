using System.Reflection;

namespace KXProtoBuf;

// Whether all messages of the program survive being written and read.
public static partial class DirectProtoBufTools
{
    /// <summary>As <see cref="IPBCloneTestSetup"/> wants it.</summary>
    public static bool CloneTestAllTypesInApplictionWithWarmUp()
    {
        var setup = Solo<IPBCloneTestSetup>.One ?? throw new InvalidOperationException("IPBCloneTestSetup没有注册");
        setup.Setup();
        return CloneTestAllTypesInApplictionWithWarmUp(setup.Skip, setup.CreateMember, setup.NoDeep, setup.Round, setup.Silent);
    }

    /// <param name="round">How often, each time in another order.</param>
    /// <returns>Whether all came back as they went.</returns>
    public static bool CloneTestAllTypesInApplictionWithWarmUp(
        Predicate<Type> skipFun, Func<MemberInfo, object?>? userCreator, bool noDeep, int round, bool silent)
    {
        SafeWarmUpPBEx();
        var modules = AppDomain.CurrentDomain.GetAssemblies();
        Type[] types =
        [
            .. modules.SelectMany(ReflectionHelpers.SafeGetTypes)
                .Where(one => !skipFun(one) && one.SafeIsDefined(typeof(ProtoContractAttribute), log: true))
                .Union(RuntimeTypeModel.Default.Booster.AllTypes),
        ];
        logger.Success("开始克隆测试[{0}] Assembly[{1}个] Type[{2}个]", PlatformAware.ThreadName, modules.Length, types.Length);
        var isAllRight = true;
        for (var i = 0; i < round; i++)
        {
            Random.Shared.Shuffle(types);
            isAllRight &= CloneTest(types, userCreator, noDeep, silent);
        }
        return isAllRight;
    }

    /// <summary>Only types with generated accessors.</summary>
    /// <inheritdoc cref="CloneTest"/>
    public static bool CloneTestAllBoostedTypes(
        bool noDeep, bool silent, Func<MemberInfo, object?>? userCreator = null, Predicate<Type>? skipFun = null) =>
        CloneTest(RuntimeTypeModel.Default.Booster.AllTypes.Where(one => skipFun is null || !skipFun(one)), userCreator, noDeep, silent);

    /// <summary>As <see cref="CloneTestAllBoostedTypes"/>, with files about the model.</summary>
    /// <param name="autoOpenDumpFile">On the desktop.</param>
    public static bool CloneTestAllBoostedTypesComplex(
        Func<MemberInfo, object?>? userCreator, Predicate<Type>? skipFun, bool autoOpenDumpFile, bool silent)
    {
        var model = RuntimeTypeModel.Default;
        model.RunStatus.TraceTypeModelCache = true;
        SafeWarmUpPB();
        foreach (var file in new[] { model.DumpTypes(), model.DumpKnownKeys() })
            if (autoOpenDumpFile)
                The<IWinShell>.May?.Open(file);
        return CloneTestAllBoostedTypes(noDeep: false, silent, userCreator, skipFun);
    }

    /// <returns>Whether all came back as they went. The log tells what didn't.</returns>
    public static bool CloneTest(IEnumerable<Type> types, Func<MemberInfo, object?>? userCreator, bool noDeep, bool silent) =>
        new RoundTrips(userCreator, noDeep, silent).Check(types);
}
