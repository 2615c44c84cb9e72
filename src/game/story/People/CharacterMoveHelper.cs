/*
 * Switches off a character's NavigationAgent and CharacterController when made, and gives them
 * back their earlier state on Dispose. Helpers for the same character find one another through the
 * static list, share the state that the first one saw, and leave the restoring to the last. Each
 * one must be disposed, or the character stays held.
 */
namespace Scripts.GameMap;

/// <summary>
/// Keeps somebody from walking by himself while the story moves him. Several may hold him at once; he walks again when the last
/// lets go.
/// </summary>
public sealed class CharacterMoveHelper : IDisposable
{
    private static readonly List<CharacterMoveHelper> holding = [];

    private readonly SceneObject _character;
    private readonly NavigationAgent? _navAgent;
    private readonly CharacterController? _characterController;
    private readonly bool _navAgentEnabled;
    private readonly bool _characterControllerEnabled;

    public CharacterMoveHelper(SceneObject character)
    {
        _character = character;
        _navAgent = character.Get<NavigationAgent>();
        _characterController = character.Get<CharacterController>();
        var other = holding.Find(other => other._character == character);
        // While another helper holds him the components are already off; reading them here would
        // make the last release leave them off.
        _navAgentEnabled = other?._navAgentEnabled ?? _navAgent?.Enabled == true;
        _characterControllerEnabled = other?._characterControllerEnabled ?? _characterController?.Enabled == true;
        holding.Add(this);
        _navAgent?.Enabled = false;
        _characterController?.Enabled = false;
    }

    public void Dispose()
    {
        // Remove fails on a second Dispose, so a repeated call changes nothing.
        if (!holding.Remove(this) || holding.Exists(other => other._character == _character))
            return;
        // The agent may be missing, or have gone while he was held.
        if (!_navAgent.IsGone())
            _navAgent.Enabled = _navAgentEnabled;
        if (!_characterController.IsGone())
            _characterController.Enabled = _characterControllerEnabled;
    }
}
