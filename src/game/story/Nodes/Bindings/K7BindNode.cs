/*
 * Looks Key up in the scene's SceneObjectBinding when an output is read, then lets Part choose by
 * the output's name what to hand over: the object, its transform or one of its components. Derived
 * nodes pick which of these names exist through their OutPort attributes.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Gives an object of the map, or something on it, to the inputs of other nodes.</summary>
public abstract class K7BindNode : Node
{
    public string Key = "";

    public override object? GetValue(Port output)
    {
        var binding = World.Current.Scenes.Only<SceneObjectBinding>() ?? throw new InvalidOperationException("There is no SceneObjectBinding");
        // Nothing is kept between reads, so an object that is gone by the next read gives null
        // then.
        return binding.GetBindingObject(Key).Alive() is { } bound ? Part(bound, output.Name) : null;
    }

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
