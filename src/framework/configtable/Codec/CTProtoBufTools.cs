using KXProtoBuf;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// Reads and writes rows as bytes. Rows are messages whose numbers follow from <see cref="IKnowCTProtobufTypes"/>, so a
/// file is read with the list that it was written with.
/// </summary>
public sealed partial class CTProtoBufTools(CTContext ctc)
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("CTProtoBuf");

    /// <summary>
    /// Whoever uses the model holds this, because a run also changes how the model writes texts. It may be taken again by
    /// the thread that has it.
    /// </summary>
    public object SyncObj { get; } = new();

    public CTContext Context => ctc;
    public string Name => ctc.Name;
    public int Seq { get; } = SeqHelper<CTProtoBufTools>.NextSeq;

    /// <summary>True does without generated accessors, false turns them on; null leaves the switches as they are.</summary>
    public static bool? DisableBoostByDefault { get; set; }

    /// <summary>Null until the first use.</summary>
    public RuntimeTypeModel? TheTypeModel { get; private set; }

    public RunStatus? RunStatus => TheTypeModel?.RunStatus;
    public Booster? Booster => TheTypeModel?.Booster;

    /// <summary>The types and members of the model, if <see cref="CTProtoBufToolsConfig.GenResetLog"/> asks for it.</summary>
    public string? ResetLog { get; private set; }

    private RuntimeTypeModel Model => TheTypeModel ?? throw new MWCodeBugException("MW编程错误：配置表模型还没有建立");

    /// <inheritdoc cref="BeanModel.IsProtoed"/>
    public static bool IsProtoed(System.Reflection.MemberInfo member) => BeanModel.IsProtoed(member);

    /// <summary>Builds the model unless there is one.</summary>
    public void AutoResetIf()
    {
        lock (SyncObj)
            if (TheTypeModel is null)
                Reset(ctc.KnowCTProtobufTypes.Value
                    ?? throw new Exception("程序编写错误：没有绑定[{0}]，配置表不知道有哪些类".f0(nameof(IKnowCTProtobufTypes))));
    }

    public void Reset(IKnowCTProtobufTypes ik) => Reset(ik.GetBaseBeanAllTypesStrictlyOrdered(), ik.DisableBeanHotFix);

    public void Reset(IEnumerable<Type> types, bool disableHotFix)
    {
        lock (SyncObj)
            using (ExeTimer.GetFull("★★★★CTProtoBufTools.Reset", logger))
                Build(types, disableHotFix, null, DisableBoostByDefault);
    }

    /// <param name="booster">Null for the one that the program has bound.</param>
    /// <param name="disbleBoost">As <see cref="DisableBoostByDefault"/>.</param>
    public void ResetEx(IEnumerable<Type> types, bool disableHotFix, ICTProtobufBooster? booster, bool? disbleBoost)
    {
        lock (SyncObj)
            using (ExeTimer.GetEnd("★★★★CTProtoBufTools.ResetEx", logger))
                Build(types, disableHotFix, booster, disbleBoost);
    }

    /// <summary>Forgets the model; the next use builds another.</summary>
    public void ClearAsIfNever()
    {
        lock (SyncObj)
        {
            TheTypeModel = null;
            SerIndexFactory.Reset();
            ProtoReader.ResetLastReader();
        }
    }

    public void Clear() => ClearAsIfNever();

    /// <summary>Prepares all row types for the first load.</summary>
    public void WarmUp()
    {
        lock (SyncObj)
        {
            AutoResetIf();
            foreach (var type in ctc.KnowCTProtobufTypes.Value!.GetBaseBeanAllTypesStrictlyOrdered())
                if (!type.IsAbstract)
                    Model.Serialize(Stream.Null, Activator.CreateInstance(type)!);
            Model.Serialize(Stream.Null, new PBTrump());
        }
    }

    private void Build(IEnumerable<Type> types, bool disableHotFix, ICTProtobufBooster? booster, bool? disableBoost)
    {
        // A failure must not leave half a model behind, which would write other numbers.
        var build = new BeanModel("ConfigTable#" + Name, disableHotFix, disableBoost, logger);
        build.Boost(booster);
        build.Add(types);
        (TheTypeModel, ResetLog) = (build.Model, build.Log?.ToString());
        logger.Success("CTProtobuf#{3}[{2}]复位完成, Types[{0}个], _ResetLog[{1}]",
            build.TypeCount, (object?)ResetLog?.Length ?? "NA", Name, Seq);
    }

    /// <summary>Tells the log what reading or writing took, and counts from zero again.</summary>
    public void DumpInfoAndResetAllUsageInfo(string reason)
    {
        The<ICTProtobufBooster>.SafeDo(static one => one.ResetPoolBuffer());
        BufferPoolStatus<byte>.CheckOrgPool();
        if (logger.IsDebugEnabled)
        {
            logger.Debug(reason + "₪");
            logger.Debug(MWPBConfig.Info);
            logger.Debug(Model.RunStatus.Info);
            if (The<ICTProtobufBooster>.May is { } booster)
                logger.Debug(booster.Usage);
            logger.Debug("读写缓冲区最大[{0:N0}需求/{1:N0}提供] {2} {3} {4}",
                BufferPoolStatus<byte>.MaxNeedSize, BufferPoolStatus<byte>.MaxProvideSize,
                ArrayPoolG<object>.Shared.DebugString, ArrayPoolG<byte>.Shared.DebugString, BufferPoolStatus<byte>.OrgPoolInfo);
        }
        ResetAllUsageInfo();
    }

    public void ResetAllUsageInfo()
    {
        ResetUsageInfo();
        ProtoReader.ResetLastReader();
        if (!CTProtoBufToolsConfig.ResetArrayPoolWhenReset)
            return;
        ArrayPoolG<byte>.ResetSharedDevOnly();
        ArrayPoolG<object>.ResetSharedDevOnly();
        BufferPoolStatus<byte>.ResetOrgPoolAndCounters();
    }

    public void ResetUsageInfo()
    {
        Model.RunStatus.ResetDeserCounters();
        The<ICTProtobufBooster>.SafeDo(static one => one.ResetUsage());
    }

    public void DumpRunInfo() => logger.Debug(
        "配置 {0}\r\n运行 {1}\r\n加速 {2}", MWPBConfig.Info, RunStatus?.Info, The<ICTProtobufBooster>.One.Usage);

    public void DumpBoost()
    {
        lock (SyncObj)
            Model.Booster.Dump();
    }

    public string DumpSersForDefined()
    {
        lock (SyncObj)
        {
            AutoResetIf();
            var defined = ctc.KnowCTProtobufTypes.Value?.GetBaseBeanAllTypesStrictlyOrdered().ToHashSet() ?? [];
            return Model.DumpSers(defined.Contains);
        }
    }
}

public static class CTProtoBufToolsConfig
{
    public static bool GenResetLog { get; set; }

    /// <summary>After each load, arrays go back to the system.</summary>
    public static bool ResetArrayPoolWhenReset { get; set; } = KXRuntimeOptions.Has("CTPB_ResetArrayPoolWhenResetUsageInfo", false);
}
