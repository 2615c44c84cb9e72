/*
 * Lets other nodes pull a bound object, or a component on it, through named output ports. GetValue
 * finds the object by Key in the map's SceneObjectBinding, and Part maps the port's name to the
 * result. The derived classes mainly differ in which ports their attributes declare.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Gives an object of the map, or something on it, to the inputs of other nodes.</summary>
public abstract class K7BindNode : Node
{
    public string Key = "";

    public override object? GetValue(Port output)
    {
        // A map without a binding throws, but a key with no living object merely gives null.
        var binding = World.Current.Scenes.Only<SceneObjectBinding>() ?? throw new InvalidOperationException("There is no SceneObjectBinding");
        return binding.GetBindingObject(Key).Alive() is { } bound ? Part(bound, output.Name) : null;
    }

    /// <summary>
    /// These names must match those in the OutPort attributes exactly; a component that isn't on
    /// the object yields null.
    /// </summary>
    private protected virtual object? Part(SceneObject bound, string output) => output switch
    {
        "AsObject" => bound,
        "AsTransform" => bound.Transform,
        "AsMixer" => bound.Get<HybridMixer>(),
        "AsAnimator" => bound.Get<Animator>(),
        "AsPlayer" => bound.Get<K7ScenePlayer>(),
        "AsIKCharacter" => bound.Get<K7IKCharacter>(),
        "AsTimeline" => bound.Get<Director>(),
        "AsVirtualCamera" => bound.Get<VirtualCamera>(),
        _ => null,
    };
}

/// <inheritdoc/>
[OutPort("AsObject", "AsTransform", "AsMixer", "AsAnimator", "AsPlayer", "AsIKCharacter", "AsTimeline", "AsVirtualCamera")]
public sealed class K7NodeBind_All : K7BindNode
{
    /// <summary>
    /// Read from the class's own attributes once, so the check in Part follows the declared ports.
    /// </summary>
    private static readonly string[] outputs = [.. typeof(K7NodeBind_All).GetCustomAttributes(inherit: false).OfType<OutPortAttribute>().SelectMany(port => port.Names)];

    /// <summary>Which outputs authors see; all of them work.</summary>
    public TypeMaskFields m_TypeMask = TypeMaskFields.AsAll;

    private protected override object? Part(SceneObject bound, string output)
    {
        // Only reports: the base call still follows and returns null for a name it doesn't know.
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
        /// The sum of all flags above, 2 + 4 + 8 and so on up to 256; a new flag must be added here
        /// too.
        /// </summary>
        AsAll = 510,
    }
}

/// <inheritdoc/>
[OutPort("AsObject", "AsTransform")]
public sealed class K7NodeBind_Object : K7BindNode;

/// <inheritdoc/>
[OutPort("AsMixer", "AsAnimator", "AsPlayer")]
public sealed class K7NodeBind_Mixer : K7BindNode;

/// <inheritdoc/>
[OutPort("AsIKCharacter")]
public sealed class K7NodeBind_IK : K7BindNode;

/// <inheritdoc/>
[OutPort("AsTimeline")]
public sealed class K7NodeBind_Timeline : K7BindNode;
