{
	"items":{
		{
			"type":"Zentro.Services.EngineIAPIntegration",
			"active":"1",
			"iaps":{}
		},
		{"type":"Zentro.Services.FacebookIntegration", "active":"1"},
		{
			"type":"ZMatchThree.Meta.LifeSystem",
			"active":"1",
			"lifeCount":"5",
			"lifeRecoveryTimeSpan":"12000000000"
		}
	}
}
