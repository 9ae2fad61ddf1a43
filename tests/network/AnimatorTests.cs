using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests.Network;

public sealed class AnimatorTests
{
    private static readonly int Speed = Animator.HashOf("Speed");
    private static readonly int Action = Animator.HashOf("Action");
    private static readonly int Jump = Animator.HashOf("Jump");

    private static readonly AnimatorController Jumper = MakeJumper();

    private static readonly Template Figure = new("figure", figure =>
    {
        figure.Add(new NetworkObject());
        figure.Add(new NetworkAnimator { Animator = figure.Add(new Animator { Controller = Jumper }) });
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void All_clients_see_the_owner_s_animations_including_late_ones(bool isOwned)
    {
        using var match = new TestMatch(clients: 2, roundTrip: 100, loss: 0.05, templates: [Figure]);
        var onServer = Spawn(match, isOwned ? match.Server.Server.Clients[0] : null);
        match.Run(0.3);
        var driver = isOwned ? TestMatch.On<NetworkAnimator>(match.Clients[0], onServer) : onServer;

        driver.World.Run(() =>
        {
            driver.Animator.SetFloat(Speed, 5.25f);
            driver.Animator.SetInt(Action, -300);
        });
        for (var jump = 0; jump < 5; jump++)
        {
            driver.World.Run(() => driver.SetTrigger(Jump));
            match.Run(0.2);
        }

        var late = match.AddClient();
        match.Run(1);
        foreach (var peer in (NetworkAnimator[])[onServer, .. match.Clients.Select(client => TestMatch.On<NetworkAnimator>(client, onServer))])
        {
            Assert.Equal((5.25f, -300), (peer.Animator.GetFloat(Speed), peer.Animator.GetInt(Action)));
            if (peer.Network != late)
                Assert.Equal(Animator.HashOf("5"), peer.Animator.GetState(0).Hash);
        }

        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Clients_see_the_values_of_a_replaced_animator()
    {
        using var match = new TestMatch(templates: [Figure]);
        var onServer = Spawn(match, owner: null);
        foreach (var speed in (float[])[1, 2])
        {
            match.Server.World.Run(() =>
            {
                onServer.Animator = onServer.Object.Add(new Animator { Controller = Jumper });
                onServer.Animator.SetFloat(Speed, speed);
            });
            match.Run(0.3);
            Assert.Equal(speed, TestMatch.On<NetworkAnimator>(match.Clients[0], onServer).Animator.GetFloat(Speed));
        }
    }

    [Fact]
    public void Only_the_owner_can_control_an_animator()
    {
        using var match = new TestMatch(clients: 2, templates: [Figure]);
        var onServer = Spawn(match, match.Server.Server.Clients[0]);
        match.Run(0.2);

        var other = TestMatch.On<NetworkAnimator>(match.Clients[1], onServer);
        foreach (var stranger in (NetworkAnimator[])[onServer, other])
            stranger.World.Run(() => stranger.SetTrigger(Jump));

        match.Run(0.5);
        foreach (var peer in (NetworkAnimator[])[onServer, other, TestMatch.On<NetworkAnimator>(match.Clients[0], onServer)])
            Assert.Equal(Animator.HashOf("0"), peer.Animator.GetState(0).Hash);
    }

    private static NetworkAnimator Spawn(TestMatch match, Connection? owner) => match.Server.World.Run(() =>
    {
        var figure = match.Server.Objects.Make(Figure);
        match.Server.Objects.Spawn(figure, owner);
        return figure.Get<NetworkAnimator>()!;
    });

    /// <summary>Creates a controller in which each jump leads to the next state.</summary>
    private static AnimatorController MakeJumper()
    {
        var machine = new AnimatorMachine();
        machine.AddFloat("Speed");
        machine.AddInt("Action");
        machine.AddTrigger("Jump");
        var layer = machine.AddLayer("Body");
        var states = Enumerable.Range(0, 10).Select(number => layer.Add(number.ToString())).ToArray();
        for (var i = 1; i < states.Length; i++)
            states[i - 1].To(states[i], 0.01f).When("Jump");

        return new AnimatorController("Jumper", machine);
    }
}
