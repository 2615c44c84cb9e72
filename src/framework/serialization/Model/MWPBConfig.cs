namespace KXProtoBuf;

/// <summary>
/// Switches for the serializer's techniques, for the whole process. They change how objects are made, filled and stored,
/// never the bytes.
/// </summary>
public static class MWPBConfig
{
    private static bool? disableAutoCompile;

    /// <summary>For the config tables: bean lists become dictionaries.</summary>
    public static bool SmartBeanList2Dict = true;

    /// <summary>Nothing compiles serializers, so this is for the record.</summary>
    public static bool DisableAutoCompile
    {
        get => disableAutoCompile ??= PlatformAware.EngineContext && Solo<IKnowPlayStatus>.One is { Playing: true };
        set => disableAutoCompile = value;
    }

    /// <summary>Types hear before and after they are written or read.</summary>
    public static bool EnableCallbacks;

    /// <summary>The <see cref="Booster"/> makes objects.</summary>
    public static bool EnableNewBoost = true;

    /// <summary>The <see cref="Booster"/> sets members.</summary>
    public static bool EnableSetBoost = true;

    /// <summary>The <see cref="Booster"/> reads members.</summary>
    public static bool EnableGetBoost = true;

    /// <summary>Which derived type an object has is looked up once for each type.</summary>
    public static bool EnableSerIndex = true;

    /// <summary>Types that the <see cref="Booster"/> calls sealed have no derived types.</summary>
    public static bool EnableManualSeal = true;

    public static bool EnableCanHaveSubCache = true;

    /// <summary>Equal texts that were read stay apart.</summary>
    public static bool DisableInternStrings = !KXRuntimeOptions.Has("CTablePBInternStr", false);

    public static bool EnableIsValueTypeCache = true;

    /// <summary>Raw texts are decoded like all UTF-16, not copied.</summary>
    public static bool ForceDecodeRawBySys;

    /// <summary>Numbers may come as <see cref="KXBoxedInt"/>.</summary>
    public static bool EnableKXBoxProducer = true;

    /// <summary>Structs may come in pooled boxes.</summary>
    public static bool EnableKXStructBoxProducer = true;

    /// <summary>Items are collected in pooled lists, so that the collection is made once, in its size.</summary>
    public static bool EnableCollectionBoost = true;

    /// <summary>Collections that the application made are filled in place.</summary>
    public static bool DirectlyFillFullCollection = true;

    /// <summary>UTF-8 is decoded through a rented array.</summary>
    public static bool UseCharArrayPoolWhenLoadUTF8 = true;

    /// <summary>For the record, as <see cref="DisableAutoCompile"/>.</summary>
    public static bool UseSystemByteBufferArrayPool = true;

    public static string Info => string.Join(' ',
        Mark("快创建", EnableNewBoost), Mark("快赋值", EnableSetBoost), Mark("快取值", EnableGetBoost),
        Mark("SER索引", EnableSerIndex), Mark("手工封", EnableManualSeal), Mark("快判独", EnableCanHaveSubCache),
        Mark("禁串库", DisableInternStrings), Mark("快值型", EnableIsValueTypeCache),
        Mark("填入预分配集合", DirectlyFillFullCollection), Mark("聪明集合", EnableCollectionBoost),
        Mark("新数值包装", EnableKXBoxProducer), Mark("新结构包装", EnableKXStructBoxProducer),
        Mark("字符数组池", UseCharArrayPoolWhenLoadUTF8));

    public static void ResetToDefault() => SetAll(true);

    /// <summary>Reflection, no pools.</summary>
    public static void ResetToOrginal() => SetAll(false);

    public static void DisableTechsOf202011() =>
        SmartBeanList2Dict = EnableKXBoxProducer = EnableKXStructBoxProducer =
            EnableCollectionBoost = DirectlyFillFullCollection = false;

    private static void SetAll(bool on) =>
        EnableNewBoost = EnableSetBoost = EnableGetBoost = EnableSerIndex = EnableManualSeal = EnableCanHaveSubCache =
            DisableInternStrings = EnableIsValueTypeCache = DirectlyFillFullCollection = EnableCollectionBoost =
            EnableKXBoxProducer = EnableKXStructBoxProducer = UseCharArrayPoolWhenLoadUTF8 = on;

    private static string Mark(string label, bool on) => label + (on ? "√" : "×");
}
