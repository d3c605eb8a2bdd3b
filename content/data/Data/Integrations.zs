{
	"items":{
		{
			"type":"Zentro.Services.EngineIAPIntegration",
			"active":"1",
			"iaps":{{"type":"Zentro.Services.ConsumableIAP", "ID":"ShellChest", "SKU":"shell_chest"}},
			"localPrices":{"shell_chest":"1.99"}
		},
		{"type":"Zentro.Analytics.AnalyticsLog", "active":"1", "storageElementFlags":"8"},
		{"type":"Zentro.Services.FacebookIntegration", "active":"1"},
		{
			"type":"ZMatchThree.Meta.LifeSystem",
			"active":"1",
			"lifeCount":"5",
			"lifeRecoveryTimeSpan":"12000000000"
		}
	}
}
