/*
 * Gives groups of visible zombies their sounds. Present first sums the zombies into _groups, one
 * entry for each behaviour id, and then updates the channels from these sums. A channel without a
 * running sound draws lots between the groups and silence; one that plays follows the volume and
 * place of its group. Initialise has to come first, since Present does nothing until both systems
 * are set.
 */
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>
/// The voice of the horde in view: three sounds at a time, each for a whole group that does the same thing, louder the
/// more of it is seen.
/// </summary>
public partial class ZSoundSystem : SystemBase, ISystemPresetable
{
    /// <summary>
    /// Only weighs silence; the channels that are updated are the entries of _channels, so both
    /// have to change together.
    /// </summary>
    private const int ChannelCount = 3;

    // The weight of silence when a sound is chosen, for each channel and second.
    private const float Silence = 2;
    private const float Weak = 0.5f;

    private readonly FuzzyLocation[] _groups = new FuzzyLocation[ZSystem.BehaviourCount];
    private readonly SoundChannel[] _channels = [SoundChannel.Silent, SoundChannel.Silent, SoundChannel.Silent];

    public ZSystem? ZombieSystem { get; private set; }
    public ZVisualsSystem? ZombieVisualsSystem { get; private set; }

    /// <summary>The zombies in view by behaviour.</summary>
    public ReadOnlySpan<FuzzyLocation> Groups => _groups;

    public ReadOnlySpan<SoundChannel> Channels => _channels;

    public override void Initialise(World world)
    {
        base.Initialise(world);
        ZombieSystem = world.ZombieSystem;
        ZombieVisualsSystem = world.ZombieVisualsSystem;
    }

    public virtual void Present(in WorldTime time)
    {
        if (ZombieSystem is null || ZombieVisualsSystem is null || CameraManager.FindMainCamera() is not { } camera)
            return;
        Summarise(new Frustum4(camera));
        // Dividing by the step keeps the rate of sounds nearly independent of the frame rate. At
        // 0.02 s silence weighs 6 / 0.02 = 300, so groups summing to 10 win about 10 of 310 draws.
        // The lower bound prevents a division by zero.
        var total = ChannelCount * Silence / MathF.Max(time.DeltaTime, 0.0001f);
        foreach (ref readonly var group in _groups.AsSpan())
            total += group.Intensity;
        for (var i = 0; i < _channels.Length; i++)
            Update(i, ref _channels[i], total);
    }

    private void Update(int index, ref SoundChannel channel, float total)
    {
        if (channel.SoundPlay.IsValid && channel.SoundPlay.IsComplete)
            channel.SoundPlay = AudioManager.PlayInstance.Invalid;
        if (!channel.SoundPlay.IsValid)
        {
            var picked = Pick(Chance.Float() * total);
            if (picked >= 0)
            {
                // A small group is heard on the first channel only.
                if (index != 0 && _groups[picked].Intensity < Weak)
                    return;
                var play = ZombieSystem!.Behaviours[picked]?.Sounds.Begin().RequireInstance().SetPosition(_groups[picked].Position).Play();
                channel.SoundPlay = play ?? AudioManager.PlayInstance.Invalid;
            }
            channel.BehaviourId = picked;
        }
        if (!channel.SoundPlay.IsValid)
            return;
        // A valid sound implies an id of 0 or more, because both are set from the same pick.
        var intensity = _groups[channel.BehaviourId].Intensity;
        channel.SoundPlay.Volume = Math.Clamp(intensity, 0, 1);
        // A group that has left the view has its middle at the origin, so a faint group leaves the
        // sound where it was.
        if (intensity > Weak)
            channel.SoundPlay.Position = _groups[channel.BehaviourId].Position;
    }

    /// <summary>Chooses a behaviour at random, by the weight of its group; -1 for silence.</summary>
    private int Pick(float chance)
    {
        // With intensities 2 and 3 for ids 0 and 1, a chance of 4 falls to 1, then to -1, and
        // gives id 0; a chance of 6 ends at 1 and gives silence. An empty group takes nothing off
        // and can't be picked.
        for (var id = _groups.Length - 1; id >= 0; id--)
            if ((chance -= _groups[id].Intensity) < 0)
                return id;
        return -1;
    }

    private void Summarise(in Frustum4 view)
    {
        Array.Clear(_groups);
        var zombies = ZombieSystem!.Zombies.AsSpan();
        var kinds = ZombieSystem.TemplateData;
        foreach (var index in ZombieVisualsSystem!.VisibleZombies)
        {
            ref readonly var zombie = ref zombies[index];
            if (zombie.TemplateId >= kinds.Length || kinds[zombie.TemplateId].AudioIndex != 0 || zombie.BehaviourId >= _groups.Length)
                continue;
            // A visibility of 0 weighs 0.5; from 5 upward it weighs 1, and from -5 downward
            // nothing.
            var weight = Math.Clamp(view.GetVisibility(zombie.Position + Vector3.UnitY) / 10 + 0.5f, 0, 1);
            ref var group = ref _groups[zombie.BehaviourId];
            group.Position += weight * zombie.Position;
            group.Position2 += weight * (zombie.Position * zombie.Position);
            group.Intensity += weight;
            group.Count++;
        }
        foreach (ref var group in _groups.AsSpan())
        {
            var sum = group.Position;
            // Deviation is the length of the variances by axis, so it is in square metres.
            var share = MathF.Max(1, group.Intensity);
            group.Position = sum / MathF.Max(0.001f, group.Intensity);
            group.Deviation = (group.Position2 / share - sum / share * (sum / share)).Length();
        }
    }
}
