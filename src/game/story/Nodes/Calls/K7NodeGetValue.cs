/*
 * Looks variantKey up in the current function scope and hands the value out in the form that the
 * output's name asks for. The argument's declared type isn't consulted, so a mismatch shows only
 * when the output is read.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Gives an argument of the running function to other nodes.</summary>
[OutPort("AsBindingIns", "AsInt", "AsFloat", "AsString")]
public sealed class K7NodeGetValue : Node
{
    public string variantKey = "";
    /// <summary>
    /// Doesn't limit GetValue, which answers all four names whatever is set here.
    /// </summary>
    public ValueTypeMaskFields m_TypeMask = ValueTypeMaskFields.AsAll;

    /// <summary>What authors can choose from.</summary>
    public static List<string> BindingKeys => GameChapterConfig.GetFunctionVariant();

    public override object? GetValue(Port output)
    {
        // Without a scope the ?. gives null, which is not true either, so a missing scope and a
        // missing key both throw.
        if (GameChapterConfig.Instance.GetCurrentScopeValues()?.TryGetValue(variantKey, out var value) != true)
            throw new KeyNotFoundException($"函数没有参数{variantKey}");
        switch (output.Name)
        {
            case "AsBindingIns": return value as BindingOption;
            // The text "12" gives 12; "1.5" throws here, but AsFloat reads it as 1.5.
            case "AsInt": return int.Parse(value as string ?? "", CultureInfo.InvariantCulture);
            case "AsFloat": return float.Parse(value as string ?? "", CultureInfo.InvariantCulture);
            case "AsString": return value as string;
            default:
                EngineConsole.Error("不支持的类型输出：" + output.Name);
                return null;
        }
    }

    /// <summary>The outputs that authors see.</summary>
    [Flags]
    public enum ValueTypeMaskFields
    {
        AsBindingIns = 2,
        AsInt = 4,
        AsFloat = 8,
        AsString = 16,
        AsAll = AsBindingIns | AsInt | AsFloat | AsString,
    }
}
