namespace Engine;

/// <summary>The stages of one frame, in the order in which they run. Work posted to the main thread runs after each of them.</summary>
public enum Stage
{
    /// <summary>Input gathered since the last frame is read and its pointer events are delivered.</summary>
    Input,
    /// <summary>Fixed steps, contacts between colliders.</summary>
    Physics,
    /// <summary><see cref="Component.OnStart"/> of what became active, then <see cref="Component.OnUpdate"/>.</summary>
    Update,
    /// <summary>Routines and frame waits go on.</summary>
    Waits,
    Tweens,
    /// <summary>Clips, controllers, timelines.</summary>
    Animation,
    /// <summary><see cref="Component.OnLateUpdate"/>.</summary>
    LateUpdate,
    /// <summary>Cameras take their final place.</summary>
    Cameras,
    Layout,
    Draw,
    /// <summary>Waits for the end of the frame go on; destroyed objects leave.</summary>
    EndOfFrame,
}
