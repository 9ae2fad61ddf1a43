using Borvane.Client.Match.Effects;
using Borvane.Engine;
using Borvane.Game.Combat;
using WQZ.Utility.Pool;

namespace Borvane.Tests.Client;

public sealed class EffectTests
{
    [Fact]
    public void An_effect_lasts_as_long_as_its_move_and_returns_to_the_pool_after_fading()
    {
        using var match = new GameMatch();
        var own = match.Play(0);
        match.Run(1);
        var client = match.Clients[0];
        var effect = client.Run(() => PoolManager.Instance.Spawn("effect_dash"))!;
        client.Run(() => effect.Get<IAdjustableVfx>()!.Initialize(0.5f, own));
        var vfx = effect.Get<AdjustableVfx>()!;
        var ribbon = effect.Object.Children[^1].Get<TrailView>()!;

        match.Run(0.45);
        Assert.True(vfx.DurationSystems[0].IsPlaying && ribbon.IsEmitting);
        match.Run(0.1);
        Assert.False(vfx.DurationSystems[0].IsPlaying || ribbon.IsEmitting);
        Assert.False(effect.IsRelease);
        match.Run(vfx.ClearEmissionDuration);
        Assert.True(effect.IsRelease);

        // The reused effect starts from the beginning.
        Assert.Same(effect, client.Run(() => PoolManager.Instance.Spawn("effect_dash")));
        Assert.True(vfx.DurationSystems[0].IsPlaying && ribbon.IsEmitting);
    }

    [Fact]
    public void An_effect_ends_with_a_move_that_is_cut_short()
    {
        using var match = new GameMatch();
        var own = match.Play(0);
        match.Run(14);
        var client = match.Clients[0];
        var effect = client.Run(() => PoolManager.Instance.Spawn("effect_dash"))!;
        client.Run(() => effect.Get<IAdjustableVfx>()!.Initialize(5, own));
        var vfx = effect.Get<AdjustableVfx>()!;
        match.Tap(0, Key.Space);
        match.Run(0.1);
        Assert.True(vfx.DurationSystems[0].IsPlaying);

        match.Run(2);
        Assert.False(vfx.DurationSystems[0].IsPlaying);
    }
}
