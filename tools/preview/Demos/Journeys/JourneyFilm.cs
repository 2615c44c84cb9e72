using Engine;
using K7.GameMap;

namespace Preview.Demos;

/// <summary>The stage in the fog, as an event of a journey; best with <c>--over MainScene</c>.</summary>
public sealed class JourneyFilm : JourneyMap
{
    protected override void Open()
    {
        LuaExecutor.Reset();
        World.Current.Assets.Get<SceneObject>("Assets/BuildSource/Prefabs/Audio.prefab")!.Instantiate();
        _ = Journey.ExcuteEvent(new("yewu", 5, 4, 3, 0), static () => { });
    }
}
