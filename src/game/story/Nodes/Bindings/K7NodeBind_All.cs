/*
 * Offers every output that the base class can resolve, and reports a name that its own OutPort
 * attribute doesn't list.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
[OutPort("AsObject", "AsTransform", "AsMixer", "AsAnimator", "AsPlayer", "AsIKCharacter", "AsTimeline", "AsVirtualCamera")]
public sealed class K7NodeBind_All : K7BindNode
{
    /// <summary>
    /// Read from the attribute above by reflection, once per type, so the check can't drift from
    /// the declared ports.
    /// </summary>
    private static readonly string[] outputs = [.. typeof(K7NodeBind_All).GetCustomAttributes(inherit: false).OfType<OutPortAttribute>().SelectMany(port => port.Names)];

    /// <summary>Which outputs authors see; all of them work.</summary>
    public TypeMaskFields m_TypeMask = TypeMaskFields.AsAll;

    private protected override object? Part(SceneObject bound, string output)
    {
        // Only reports: the name still goes on to the base class, which gives null for one it
        // doesn't know.
        if (!outputs.Contains(output))
            EngineConsole.Error("不支持的类型输出：" + output);
        return base.Part(bound, output);
    }

    [Flags]
    public enum TypeMaskFields
    {
        AsGameObject = 2,
        AsTransform = 4,
        AsAnimator = 8,
        AsIK = 16,
        AsTimeline = 32,
        AsMixer = 64,
        AsK7Player = 128,
        AsVCamera = 256,
        /// <summary>
        /// The sum of the flags above, 2 + 4 + ... + 256 = 510; a new flag has to be added here
        /// too.
        /// </summary>
        AsAll = 510,
    }
}
