using YamlDotNet.Core;
using YamlDotNet.Core.Events;
using YamlDotNet.Serialization;
using YamlDotNet.Serialization.EventEmitters;

namespace KXFrameWork.Common;

/// <summary>Lists go down the page, what they hold stays on one line.</summary>
public sealed class FlowEverythingEmitter(IEventEmitter nextEmitter) : ChainedEventEmitter(nextEmitter)
{
    public override void Emit(MappingStartEventInfo eventInfo, IEmitter emitter)
    {
        eventInfo.Style = MappingStyle.Flow;
        base.Emit(eventInfo, emitter);
    }

    public override void Emit(SequenceStartEventInfo eventInfo, IEmitter emitter)
    {
        eventInfo.Style = SequenceStyle.Block;
        base.Emit(eventInfo, emitter);
    }
}
