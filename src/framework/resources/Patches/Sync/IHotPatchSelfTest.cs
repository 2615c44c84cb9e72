using System.Collections;

namespace Corvane.ResourceManager;

/// <summary>Has a game download made-up patches and looks whether they arrive.</summary>
public interface IHotPatchSelfTest
{
    /// <summary>Gives a bundle, or none and why.</summary>
    IEnumerator PrepareFakeHotPatch(Action<IPatchBundle?, string> onCompleted);

    IEnumerator CheckAfterHotPatched(Action<bool, string> callback);
}
