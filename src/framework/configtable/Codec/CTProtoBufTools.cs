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
}
