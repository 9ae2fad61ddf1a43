using Borvane.Client.Match.Shots;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using WQZ;

namespace Borvane.Tests.Client;

public sealed class ShotTests
{
    [Fact]
    public void The_tracer_of_a_shot_flies_at_constant_speed_up_to_the_range_of_the_weapon()
    {
        using var match = new GameMatch();
        var own = match.Play(0);
        match.Place(own, new(0, 0, -26));
        match.Run(2);
        var world = match.Clients[0];
        var sky = new Vector3(0, 0, 100);
        var views = (ProjectileViews)world.Run(ServiceLocator.Resolve<IProjectileViews>);
        var weapon = own.WeaponManager.WeaponAbility.Value!.ProjectileData;

        own.PlayerInput.Set(Vector2.Zero, sky, CharacterActions.Attack);
        match.RunUntil(() => views.Object.Children.Count > 0);
        own.PlayerInput.Set(Vector2.Zero, sky, CharacterActions.None);
        var tracer = views.Object.Children[0].Get<ProjectileView>()!;
        var muzzle = own.AbilitySystemCharacter.AbilityPosition;
        var before = tracer.Position;
        var steps = new List<float>();
        while (tracer.IsEnabled)
        {
            match.Step();
            steps.Add(Vector3.Distance(before, tracer.Position));
            before = tracer.Position;
        }

        // At first the tracer waits at the muzzle until its shot has passed it, and the last step is shorter.
        Assert.All(steps.Skip(3).SkipLast(2), step => Assert.Equal(weapon.Speed / 60, step, 0.02f));
        Assert.Equal(weapon.Range, Vector3.Distance(muzzle, tracer.Position), 0.1f);
    }
}
