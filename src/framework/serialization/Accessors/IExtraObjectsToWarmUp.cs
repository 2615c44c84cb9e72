namespace KXFrameWork.Interface.IOC;

/// <summary>Samples for the serializer's warm-up that no type tells: dictionaries of this and that.</summary>
public interface IExtraObjectsToWarmUp : ISolo
{
    object[]? Objects { get; }
}
